namespace Dwellory;

/// <summary>Buttons of commands under two input fields, whose texts each command gets.</summary>
public abstract class CommandWindow : UIWindow
{
    const string Cell = "UI/UICommon/DebugCellUi";

    ScrollView scroll = null!;
    InputField first = null!, second = null!;

    /// <summary>False only hides the window after a command, so that it keeps what was typed.</summary>
    protected abstract bool EndsWithCommand { get; }

    protected override void PrivateAwake()
    {
        scroll = this.Part<ScrollView>("DebugUi/MidImage/CoinsEnough/Scroll View");
        first = this.Part<InputField>("DebugUi/Inputs/InputField1");
        second = this.Part<InputField>("DebugUi/Inputs/InputField2");
        this.Bind("DebugUi/Title/close", Close);
    }

    protected override void OnOpenWindow(object[] objs) => ReloadUi();

    public abstract void ReloadUi();

    protected void Show(IEnumerable<Comand> commands)
    {
        scroll.Content.DestroyChildren();
        foreach (var command in commands)
            AddButton(Cell, scroll.Content, command.TitleStr, () => OnClickCommand(command))?.Interactable = command.CanRunHere;
        scroll.NormalizedPosition = new(0, 1);
    }

    protected Button? AddButton(string template, Node parent, string title, Action click)
    {
        if (ResourcesManager.Instance.LoadResource<Template>(template)?.Create(parent) is not { } cell)
            return null;
        cell.Name = title.Split('\n')[0].Replace('/', '|');
        cell.Part<Label>("Text").Text = title;
        return this.Bind(cell.Part<Button>(""), click);
    }

    void OnClickCommand(Comand command)
    {
        // A command that changes the scene has closed the window already.
        if (command.ClickCallBack(first.Text, second.Text) && IsWindowOpened)
            CloseWindowWithinUIMgr(EndsWithCommand);
    }
}
