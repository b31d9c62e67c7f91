using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// An object that can be pressed. It acts at once and moves along: its face sinks and springs back, and one that can't
/// be used now shakes.
/// </summary>
public class Button : TouchArea
{
    const float SpringsOver = 2;

    readonly List<(Label Label, string Style)> greyed = [];
    Tween? spring;
    bool interactable = true;

    /// <summary>Plays the sound of a press by its name. The game sets it.</summary>
    public static Action<string>? PlaySound { get; set; }

    /// <summary>The sound of a click; empty for a silent button.</summary>
    public string Sound { get; set; } = "click";

    /// <summary>False shows the button as one that can't be used now; a tap is then refused (<see cref="OnRefused"/>).</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            ShowUsable();
        }
    }

    event Action? Refused;

    /// <summary>Tells when somebody taps a button that can't be used now: the moment to say why.</summary>
    public void OnRefused(Component owner, Action handler) => owner.Bind(() => Refused += handler, () => Refused -= handler);

    protected override void OnPressed()
    {
        if (interactable)
            Sink();
        base.OnPressed();
    }

    protected override void OnReleased()
    {
        if (interactable)
            SpringBack();
    }

    protected override void OnClicked()
    {
        if (!interactable)
        {
            Node.Shake();
            PlaySound?.Invoke("refused");
            Stage.Tell(Refused);
            return;
        }
        if (Sound.Length > 0)
            PlaySound?.Invoke(Sound);
        base.OnClicked();
    }

    protected override void OnHovered(bool isHovered)
    {
        if (interactable && !IsPressed && Node.Get<Panel>() is { } face)
            face.State = isHovered ? "hover" : "";
    }

    protected override void OnDisabled()
    {
        Rest();
        base.OnDisabled();
    }

    /// <summary>A face with a lip sinks into it, with all that stands on it; a plain picture gets a little smaller.</summary>
    void Sink()
    {
        spring?.Kill();
        if (Node.Get<Panel>() is not { } face)
        {
            Node.Pose = Node.Pose with { Scale = new Vector2(0.94f) };
            return;
        }
        face.State = "pressed";
        Lower(face.Sink);
    }

    void SpringBack()
    {
        Rest();
        var face = Node.Get<Panel>();
        spring = Tween.Number(1, 0, 0.16f, share =>
        {
            if (face is null)
                Node.Pose = Node.Pose with { Scale = new Vector2(1 - 0.06f * share) };
            else
                Lower(share * SpringsOver);
        }, Node).With(Ease.BackOut).InRealTime();
    }

    void Rest()
    {
        spring?.Kill();
        if (Node.Get<Panel>() is { State: "pressed" } face)
            face.State = IsHovered ? "hover" : "";
        Lower(0);
        Node.Pose = Node.Pose with { Scale = Vector2.One };
    }

    void Lower(float by)
    {
        foreach (var child in Node.Children)
            child.Pose = child.Pose with { Shift = new Vector2(child.Pose.Shift.X, -by) };
    }

    /// <summary>Greys face and texts, or gives them back their colours.</summary>
    void ShowUsable()
    {
        Rest();
        if (Node.Get<Panel>() is not { } face)
        {
            Node.Alpha = interactable ? 1 : 0.5f;
            return;
        }
        face.State = interactable ? "" : "disabled";
        foreach (var (label, style) in greyed)
            label.Style = style;
        greyed.Clear();
        if (interactable)
            return;
        foreach (var label in Node.GetAllInTree<Label>())
            if (label.Style == face.Style)
            {
                greyed.Add((label, label.Style));
                label.Style = "off";
            }
    }
}
