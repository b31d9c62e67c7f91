using System.Numerics;

namespace Dwellory.Engine;

/// <summary>What the player writes. The label "Text" in it shows that, its child "Placeholder" what to write.</summary>
public sealed class InputField : TouchArea
{
    const float CaretGap = 4.5f;

    static readonly Color CaretColor = Color.Parse("#74465E");

    string text = "";
    int behind;
    double moved;

    /// <summary>The field that is being written in: while there is one the platform takes typed text.</summary>
    public static InputField? Focused { get; private set; }

    /// <summary>Nothing lies over the field. Who can't tap it doesn't write into it either.</summary>
    public bool IsInReach => Pointer.AreaAt(Node.LocalToScreen(Node.WithRect().Area.Center)) == this;

    Label? Shown => Node.FindDeep("Text")?.Get<Label>();

    event Action<string>? Changed;
    event Action<string>? Ended;

    public string Text
    {
        get => text;
        set
        {
            behind = 0;
            Change(Letters.Start(value, Limit));
        }
    }

    /// <summary>How many characters stand before the caret. Those behind it stay behind it, whatever is written.</summary>
    public int Caret
    {
        get => text.Length - behind;
        private set => (behind, moved) = (text.Length - value, Time.RealNow);
    }

    /// <summary>The most characters that the field takes.</summary>
    public int Limit { get; set; } = 2000;

    /// <summary>Says why a field doesn't take a letter that somebody typed: no typeface of this computer has it.</summary>
    public static Action? Refused { get; set; }

    public void OnChanged(Component owner, Action<string> handler) => owner.Bind(() => Changed += handler, () => Changed -= handler);

    /// <summary>Tells when the writing is over, before the button that took the focus hears of its press.</summary>
    public void OnEnded(Component owner, Action<string> handler) => owner.Bind(() => Ended += handler, () => Ended -= handler);

    public void Focus()
    {
        if (Focused == this)
            return;
        Focused?.Leave();
        Focused = this;
        Pointer.Typed += Type;
        Pointer.KeyPressed += Press;
        Pointer.Pressing += Watch;
        Show();
    }

    /// <summary>Ends the writing.</summary>
    public void Leave()
    {
        if (Focused != this)
            return;
        Focused = null;
        Pointer.Typed -= Type;
        Pointer.KeyPressed -= Press;
        Pointer.Pressing -= Watch;
        Show();
        Stage.Tell(Ended, text);
    }

    protected override void OnClicked()
    {
        Focus();
        if (Shown is { } label && label.Node.ScreenToLocal(Pointer.Position) is var point)
            // The places within a letter are that of its end, which comes first here.
            Caret = Enumerable.Range(0, text.Length + 1).Reverse()
                .MinBy(at => Vector2.DistanceSquared(point, label.PlaceOf(at, 0)));
        base.OnClicked();
    }

    protected internal override void OnUpdate(float seconds)
    {
        if (Focused == this && !IsInReach)
            Leave();
    }

    protected override void OnCreated() => Show();
    protected override void OnDisabled() => Leave();

    /// <summary>A line that blinks at the caret while somebody writes.</summary>
    protected internal override void DrawOver(Painter painter)
    {
        if (Focused != this || Shown is not { } label || (Time.RealNow - moved) % 1 > 0.55)
            return;
        var at = Node.WorldToLocal(label.Node.LocalToWorld(label.PlaceOf(Caret, CaretGap)));
        painter.DrawRect(new Area(at.X - 1.5f, at.Y - 16, 3, 32), CaretColor);
    }

    void Watch(TouchArea? pressed)
    {
        if (pressed != this)
            Leave();
    }

    /// <summary>Adds what somebody has typed, as far as it can be shown.</summary>
    public void Type(string typed)
    {
        var letters = Letters.In(typed.ReplaceLineEndings(" ")).Where(static letter => !char.IsControl(letter[0]))
            .ToLookup(Fonts.CanShow);
        Change(text.Insert(Caret, Letters.Start(string.Concat(letters[true]), Limit - text.Length)));
        if (letters.Contains(false))
            Refused?.Invoke();
    }

    void Press(Key key)
    {
        var (before, at, after) = (Letters.Start(text, Caret - 1).Length, Caret, Letters.End(text, Caret));
        switch (key)
        {
            case Key.Left: Caret = before; break;
            case Key.Right: Caret = after; break;
            case Key.Home: Caret = 0; break;
            case Key.End: Caret = text.Length; break;
            case Key.Backspace: Change(text[..before] + text[at..]); break;
            case Key.Delete:
                Caret = after;
                Change(text[..at] + text[after..]);
                break;
            case Key.Enter or Key.Escape: Leave(); break;
        }
    }

    void Change(string value)
    {
        if (text == value)
            return;
        (text, moved) = (value, Time.RealNow);
        Show();
        Stage.Tell(Changed, text);
    }

    void Show()
    {
        // It is shown as typed, never as markup.
        if (Shown is { } label)
            (label.HasEvenLines, label.Text) = (false, text.Replace('<', '‹').Replace('>', '›'));
        if (Node.Find("Placeholder") is { } placeholder)
            placeholder.Active = text.Length == 0 && Focused != this;
    }
}
