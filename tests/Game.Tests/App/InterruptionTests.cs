/*
 * Runs each deed of Deed.All through an Interruption, without a crash, and fails with the list of
 * faults it reports. The computer is made before each case and disposed after the interruption,
 * which may still need its folder.
 */
using Dwellory.Tools;

namespace Game.Tests.App;

/// <summary>A few moments of each deed; tools/journey --interrupt all tries the others.</summary>
public sealed class InterruptionTests : IDisposable
{
    readonly Computer computer = new();

    /// <summary>
    /// Cases carry the name alone, and the test finds the deed by it, so names must be unique.
    /// </summary>
    public static TheoryData<string> Deeds => [.. Deed.All.Select(static deed => deed.Name)];

    [Theory]
    [MemberData(nameof(Deeds))]
    public void Whoever_is_cut_off_keeps_what_was_seen_and_is_told_the_rest(string name)
    {
        using var interruption = new Interruption(Array.Find(Deed.All, deed => deed.Name == name)!, isCrash: false);
        var faults = string.Join('\n', interruption.Try(interruption.Telling));
        Assert.True(faults == "", faults);
    }

    public void Dispose() => computer.Dispose();
}
