/*
 * Builds one tab button for each entry of the debug configuration; ReloadUi fills the tab list,
 * which ReloadTabUi walks to mark the chosen tab before showing its commands.
 */
namespace Dwellory;

/// <summary>The cheat panel of the login screen and the main screen.</summary>
public sealed class DebugUiController : CommandWindow
{
    public const string Path = "UICommon/DebugUi";

    const string TabCell = "UI/UICommon/DebugCellUi1";

    readonly List<Button?> tabs = [];

    protected override bool EndsWithCommand => false;

    public override void ReloadUi()
    {
        var strip = this.Part("DebugUi/Tabs");
        strip.DestroyChildren();
        tabs.Clear();
        foreach (var tab in DebugMoudule.GetCfg())
            tabs.Add(AddButton(TabCell, strip, tab.TitleStr, () => ReloadTabUi(tab.Idx)));
        ReloadTabUi(0);
    }

    public void ReloadTabUi(int index)
    {
        // The position in the list is compared with index, which also picks the configuration, so
        // Idx must follow the order of GetCfg.
        foreach (var (i, tab) in tabs.Index())
            tab?.Part("Chosen").Active = i == index;
        Show(DebugMoudule.GetCfg()[index].Cfg);
    }
}
