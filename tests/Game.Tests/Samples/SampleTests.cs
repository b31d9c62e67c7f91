using Game.Tests.Ui;

namespace Game.Tests.Samples;

public sealed class SampleTests : ShownGame
{
    public static TheoryData<string> Samples => [.. WindowSample.All.Select(sample => sample.Window)];

    /// <summary>Leaves a picture of each window in artifacts/windows.</summary>
    [Theory, MemberData(nameof(Samples))]
    public void A_window_opens_in_the_middle_of_the_game(string window)
    {
        WindowSample.All.Single(sample => sample.Window == window).Show();
        PlaySeconds(1);
        Assert.True(Windows.IsWindowOpened<UIWindow>(window));
        Assert.DoesNotContain(Lines, static line => line.StartsWith("error"));
        SavePicture(window[(window.LastIndexOf('/') + 1)..]);
    }
}
