namespace Dwellory;

/// <summary>The debug panel of a level, which runs on behind it.</summary>
public sealed class GameDebugUIController : CommandWindow
{
    public const string Path = "UICommon/GameDebugUI";

    protected override bool EndsWithCommand => true;

    public override void ReloadUi() => Show(GameDebugModel.Instance.GetCfg());
}
