/*
 * Collects the reports that the local server receives and turns them into short lines that a test
 * can compare. The constructor subscribes to the server, and Describe picks and words the events
 * of interest. Assert and Forget first play on until the last batch is in, then empty the list, so
 * each check covers the time since the one before.
 */
using Dwellory.Tools;

namespace Game.Tests.Store;

/// <summary>What the server's analytics hear of offers, purchases and videos, as lines of text.</summary>
public sealed class StoreReports
{
    const int SecondsBetweenBatches = 8, FullBatch = 128;

    static readonly string[] gameEvents = ["Starter", "ShopOpen", "NewChefGem", "RewardVideo"];

    readonly List<string> heard = [];
    bool mayFollow;

    public StoreReports(LocalServer server) => server.Reported += batch =>
    {
        // A full batch may have left reports behind for the next one.
        mayFollow = batch.BiEvents.Count == FullBatch;
        heard.AddRange(batch.BiEvents
            .Where(static report => report.PayloadType == nameof(BiEventQZR))
            .Select(static report => Describe(BiEventQZR.Parser.ParseFrom(report.Payload))).OfType<string>());
    };

    /// <summary>Exactly these lines were heard since the last call, in this order.</summary>
    /// <param name="about">The first words of the lines that count, with blanks between them.</param>
    public void Assert(string about, string lines)
    {
        WaitForBatch();
        // Only the first word of a line decides, and it must match whole.
        var counted = heard.Where(line => about.Split(' ').Contains(line.Split(' ')[0]));
        var actual = string.Join('\n', counted);
        // The full name is needed because this class has a method called Assert.
        Xunit.Assert.True(lines.ReplaceLineEndings("\n") == actual, $"The analytics heard:\n{actual}");
        // Lines that were not asked about are dropped too.
        heard.Clear();
    }

    public void Forget()
    {
        WaitForBatch();
        heard.Clear();
    }

    void WaitForBatch()
    {
        do
        {
            // Reset before playing, so that only a full batch from this round prolongs the wait.
            mayFollow = false;
            GameRun.Play((int)((SecondsBetweenBatches + 1) / GameRun.FrameSeconds));
        }
        while (mayFollow);
    }

    /// <summary>
    /// Null means that a report is of no interest, and OfType drops it. Transaction ids become
    /// "paid", so expected lines needn't know them.
    /// </summary>
    static string? Describe(BiEventQZR report) => report switch
    {
        { OpsEvent: { } ops } => Line(ops.EventType, ops.EventAction, ops.EventId, ops.Data1, ops.Data2, Auto(ops.IsAuto)),
        { MonetizationIAPEvent: { } iap } => Line(
            Last(iap.MonetizationEventType, "Purchase"), Last(iap.Placement, "Placement"), iap.ProductId,
            iap.RewardAmount == 0 ? "" : $"{iap.RewardAmount}x{iap.RewardItemType}", iap.Data1, iap.Data2,
            iap.Reason == 0 ? "" : Last(iap.Reason, "Iap"), iap.TransctionId == "" ? "" : "paid"),
        { ItemChange: { Reason: ItemChangeReason.Iap } item } =>
            Line("Got", $"{item.Amount}x{item.Item}", item.Data1, item.Data2.Length == 32 ? "paid" : item.Data2),
        { MonetizationAdEvent: { Reason: 0 } ad } => Line(
            "Ad", Last(ad.MonetizationEventType, "Event"), Last(ad.Placement, "Placement"),
            ad.RewardAmount == 0 ? "" : $"{ad.RewardAmount}x{ad.RewardItemType}"),
        { GameEvent: { } game } when Array.Exists(gameEvents, $"{game.GameEventType}".Contains) =>
            Line("Game", Last(game.GameEventType, "GameEvent"), game.Data1, Auto(game.IsAuto)),
        _ => null,
    };

    /// <summary>
    /// Empty words are left out, so absent values leave no double blanks.
    /// </summary>
    static string Line(params object[] words) => string.Join(' ', words.Select(static word => $"{word}").Where(static word => word != ""));

    /// <summary>
    /// Gives what follows the last occurrence of the marker, or the whole name if it doesn't occur.
    /// </summary>
    static string Last(Enum value, string after) => $"{value}".Split(after)[^1];

    static string Auto(bool isAuto) => isAuto ? "auto" : "";
}
