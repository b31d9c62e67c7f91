namespace Dwellory;

/// <summary>A banner that shows short texts one after another.</summary>
public sealed class TipTextNoticeController : Component
{
    const int MostTexts = 3;

    /// <summary>How far it makes room for the news of a visitor, which hangs at the same place.</summary>
    const float Room = 112;

    static readonly List<(string Text, float Seconds, float X)> waiting = [];
    static TipTextNoticeController? banner;

    LocalizeTextLabel text = null!;
    float widest, usualHeight;
    bool isShowing;

    /// <summary>Adds a text, which waits only once; of more than three that wait, the oldest is dropped.</summary>
    /// <param name="x">How far from the screen's middle it hangs, where it would cover what the player looks for.</param>
    public static void Show(string showText, float timeOut, float x = 0)
    {
        if (!banner.Alive())
        {
            if (ResourcesManager.Instance.LoadResource<Template>("UI/UICommon/TipTextNotice")?.Create(
                UIRoot.Instance.mGuideRoot) is not { } node)
                return;
            banner = node.Add<TipTextNoticeController>();
            Clear(); // what the last run of the game has left unsaid
        }
        waiting.RemoveAll(other => other.Text == showText);
        waiting.Add((showText, timeOut, x));
        if (waiting.Count > MostTexts)
            waiting.RemoveAt(0);
        if (!banner.isShowing)
            banner.Run(banner.ShowAll);
    }

    public static void Clear() => waiting.Clear();

    protected override void OnCreated() =>
        (text, widest, usualHeight) = (this.Part<LocalizeTextLabel>("DescriptionText"), Node.WithRect().Width, Node.Position.Y);

    protected override void OnLateUpdate(float seconds)
    {
        if (isShowing)
            Node.Move(Node.Position.X, usualHeight - (UIManager.Instance.GetOpenWindow<CommonNoticeController>() is null ? 0 : Room));
    }

    async Task ShowAll()
    {
        isShowing = true;
        try
        {
            while (waiting.Count > 0)
            {
                var (line, seconds, x) = waiting[0];
                waiting.RemoveAt(0);
                Node.Move(x, Node.Position.Y);
                text.SetText(line);
                text.FitFrame(Node, widest);
                await Play("TipTextNotice_appear");
                await Wait.Seconds(seconds);
                await Play("TipTextNotice_disappear");
            }
        }
        finally
        {
            isShowing = false;
        }
    }

    async Task Play(string clip)
    {
        if (Node.Get<Animator>() is { } animator)
            await animator.Play(clip);
    }
}
