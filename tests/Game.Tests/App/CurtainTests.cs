/*
 * Checks the loading curtains when a restaurant's files can't be had, by retrying and by giving
 * up. Both tests start from home, call ShowCookingLoading and watch through its callback whether
 * the change of scene happened.
 */
namespace Game.Tests.App;

public sealed class CurtainTests : BuiltGame
{
    [Fact]
    public void A_restaurant_opens_after_as_many_tries_as_its_files_need()
    {
        PlayUntilHome();
        // Offline, the bundle moved away below can't be downloaded again, so the first retry has
        // to fail and bring the button back.
        Machine.IsOnline = false;
        var (file, elsewhere) = (FilePathTools.GetBundleLoadPath("maps/map2.ab"), Path.Combine(Folder, "elsewhere"));
        File.Move(file, elsewhere);
        var isThere = false;
        UIRoot.Instance.ShowCookingLoading(new CurtainsLoadingParm { m_NextSceneType = SceneType.Game, m_Parm1 = 2 }, () => isThere = true, null);
        Dwellory.Tools.GameRun.Tap("RetryButton");
        PlayUntil(static () => Aim.At("RetryButton") is not null);
        File.Move(elsewhere, file);
        // Putting the file back is not enough; the curtains go on only after the next tap.
        Assert.False(isThere);
        Dwellory.Tools.GameRun.Tap("RetryButton");
        PlayUntil(() => isThere);
    }

    [Fact]
    public void Who_gives_up_a_failed_download_stays_where_they_were()
    {
        PlayUntilHome();
        var hasLeft = false;
        UIRoot.Instance.ShowCookingLoading(new CurtainsLoadingParm { m_NextSceneType = SceneType.Game, m_Parm1 = 1 }, () => hasLeft = true, null);
        Play(5);
        // The error is raised by hand. Events are delivered in a later frame, so frames must be
        // played before the question can be looked for.
        EventDispatcher.Instance.DispatchEvent(new DownloadErrorEvent());
        Play(2);
        Press(Key.Escape); // must not replace the question
        Play(2);
        var question = UIManager.Instance.GetUIWindow<NoticeController>()!.Data!;
        Assert.Equal(LocalizationManager.Instance.GetLocalizedString("&key.UI_download_resources_error"), question.DescString);

        Dwellory.Tools.GameRun.Tap("MapButton");
        PlayUntil(() => !UIRoot.Instance.IsShowingCookingLoading());
        Assert.False(hasLeft);
        Assert.True(VersionManager.Instance.OfflineMode);
    }
}
