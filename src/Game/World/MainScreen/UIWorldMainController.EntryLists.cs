/*
 * Binds the tile lists and buttons that hang in the left, right and main groups of the screen, and
 * empties them again. PrivateAwake calls BindEntryLists, which must have run before OnCloseWindow
 * calls ClearEntryLists, because the three properties are null until then.
 */
namespace Dwellory;

/// <summary>The places where events and offers hang their tiles. Each list fills itself whenever the screen shows.</summary>
public sealed partial class UIWorldMainController
{
    public ActivityButtonListController m_ActivityButtonListController { get; private set; } = null!;
    public BundleButtonListController m_BundleButtonListController { get; private set; } = null!;
    public PluginButtonController m_PluginButtonController { get; private set; } = null!;

    void BindEntryLists()
    {
        m_ActivityButtonListController = this.Part<ActivityButtonListController>("LeftGroup/ActivityGroup");
        m_BundleButtonListController = this.Part<BundleButtonListController>("RightGroup/FunctionGroup/ActivityGroup");
        // The sale list and the mail button below are bound without being kept, so ClearEntryLists
        // does not reach them.
        this.Part<SaleButtonListController>("RightGroup/FunctionGroup/SaleGroup");
        this.Part<MailButtonController>("RightGroup/FunctionGroup");
        m_PluginButtonController = this.Part<PluginButtonController>("MainGroup/PlugInLayout");
    }

    void ClearEntryLists()
    {
        m_ActivityButtonListController.Clear();
        m_BundleButtonListController.Clear();
        m_PluginButtonController.Clear();
    }
}
