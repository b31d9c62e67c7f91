using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Store;

/// <summary>The game at home, with nothing popping up by itself but what a test asks for.</summary>
public abstract class StoreGame : HomeGame
{
    protected static UserDataMoudule Owner => UserDataMoudule.Instance;
    protected static StoreUIModel Shop => StoreUIModel.Instance;
    protected static IAPManager Iap => SDK.GetInstance().iapManager;
    protected static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();
    protected static StoreUIController Window => Windows.GetOpenWindow<StoreUIController>()!;

    /// <summary>Comes back, and closes what greets the player.</summary>
    protected void ComeBackQuietly(TimeSpan later = default)
    {
        ComeBack(later);
        PlaySeconds(1.5f);
        var greeters = Windows.AllUIWindows.Values.Where(static one => one is { IsWindowOpened: true } and not UIWorldMainController);
        greeters.ToList().ForEach(static window => window.Close());
    }

    protected void Lose(string request, WireFault fault) => Server.Fault = name => name == request ? fault : WireFault.None;

    protected void MendWire() => Server.Fault = static _ => WireFault.None;

    /// <summary>The notice says the text of a key; it is confirmed.</summary>
    protected static void AssertTold(string key)
    {
        PlaySeconds(0.5f); // one that an answer asks waits for the rest of a double click
        Assert.Equal(TextOf(key), Windows.GetOpenWindow<NoticeController>()?.DescText.GetText());
        Tap("notice/ButtonObject/RetryButton");
    }

    protected static string TextOf(string key) => LocalizationManager.Instance.GetLocalizedString("&key." + key);

    /// <summary>Some label on the screen says so.</summary>
    protected static bool Shows(string text, Node? within = null) =>
        (within ?? UIRoot.Instance.Node).GetAllInTree<Label>(hidden: false).Exists(label => label.Text == text);
}
