/*
 * Sets up story windows with fixed rows of the story config, each action running only when its
 * sample is shown; WindowSample.All finds the array by reflection, so the class name must end in
 * Samples.
 */
namespace Game.Tests.Samples;

static class StorySamples
{
    public static readonly WindowSample[] All =
    [
        UiRenameController.Path,
        new(UIStoryController.Path, static () =>
        {
            var window = UIManager.Instance.OpenWindow<UIStoryController>()!;
            window.PlayDialogStory(Row(10100501), static () => { });
            Dwellory.Tools.GameRun.Play(40);
            window.PlayDialogStory(Row(10100502), static () => { });
            Dwellory.Tools.GameRun.Play(40);
        }),
        new(UIStory_UIController.Path, static () => UIManager.Instance.OpenWindow<UIStory_UIController>()!.SetData(Row(10010102), null)),
    ];

    static StoryConfig Row(int id) => Config.Stories.GetStoryConfig(id)!;
}
