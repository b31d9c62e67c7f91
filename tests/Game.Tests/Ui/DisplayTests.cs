using System.Text.RegularExpressions;
using Game.Tests.App;
using Game.Tests.Samples;
using static Dwellory.Tables.ConstDefine;
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Game.Tests.Ui;

/// <summary>What a window shows stays true while it stands, whoever changes it.</summary>
public sealed partial class DisplayTests : HomeGame
{
    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>Gone after a moment, or open only while a batch is larger than the room for it.</summary>
    static readonly string[] passing = ["UICommon/CommonNotice", UICandyMakerGetWarningController.Path];

    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window).Except(passing)];

    [Theory, MemberData(nameof(Samples))]
    public void A_window_that_stands_shows_what_a_new_one_would(string window)
    {
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        sample.Show();
        PlaySeconds(2);
        ChangeAll();
        PlaySeconds(3);
        var standing = Read(window);

        using var other = new OtherGame();
        sample.Show(ChangeAll);
        PlaySeconds(5);
        var opened = Read(window);
        var old = string.Join("\n", standing.Except(opened).Select(static line => "- " + line).Concat(opened.Except(standing).Select(static line => "+ " + line)));
        Assert.True(old == "", old);
    }

    sealed class OtherGame : HomeGame;

    /// <summary>Everything that the player has or has reached becomes more, and nobody is told.</summary>
    static void ChangeAll()
    {
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.Debug);
        foreach (var row in Config.Common.ResourceConfigs)
            if (row.Id < RESOURCE_BUFF_BEACHPARTY_DOUBLE)
                Player.AddResource(row.Id, 7, reason, disEvent: false);
        Player.CandyMakerLevel++;
        // The next restaurant: a start window keeps its level.
        Player.PassLevel(2, LevelIds.Of(2, 30));
        Player.FriendTreeLevel++;
        Player.HomeLevel++;
        Player.ShieldNum = 2;
    }

    /// <summary>All that can be read in a window, without times that run.</summary>
    static List<string> Read(string window)
    {
        List<string> read = [];
        Collect(UIManager.Instance.GetUIWindow<UIWindow>(window)!.Node);
        return read;

        void Collect(Node node)
        {
            if (!node.Active)
                return;
            read.Add(node.PathText() + ": " + Running().Replace(node.Get<Label>()?.Text ?? "", "#") + " " + node.Get<Image>()?.Sprite?.Name
                + (node.Get<Slider>() is { } slider ? $" {slider.Value:0.00}" : ""));
            foreach (var child in node.Children)
                Collect(child);
        }
    }

    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+[hmd]\b")]
    private static partial Regex Running();
}
