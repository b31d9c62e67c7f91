namespace Dwellory;

/// <summary>The tabs of a window, each of the part "PageTab". The chosen one lights up and shows its second caption.</summary>
/// <param name="spriteOf">The sprite of a tab, as it is chosen or not.</param>
public sealed class TabStrip<T>(UIWindow window, string atlas, Func<T, bool, string> spriteOf) where T : struct, Enum
{
    readonly Dictionary<T, ListButton> tabs = [];

    public void Add(T tab, string path, Action onTap) => tabs[tab] = new ListButton
    {
        Button = window.Bind(path, onTap),
        Text1 = window.Part(path + "/Text1"),
        Text2 = window.Part(path + "/Text2"),
        ButtonImage = window.Part<Image>(path + "/Face"),
    };

    public void Show(T chosen)
    {
        foreach (var (tab, button) in tabs)
        {
            var isChosen = tab.Equals(chosen);
            button.ButtonImage!.Sprite = ResourcesManager.Instance.GetSpriteVariant(atlas, spriteOf(tab, isChosen));
            (button.Text1.Active, button.Text2.Active) = (!isChosen, isChosen);
        }
    }
}
