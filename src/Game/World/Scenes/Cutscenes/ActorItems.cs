/*
 * Turns moments of a cutscene into acts on one character. Cutscene hands over the node of the
 * item's group, and ActorItem looks up its DecorationNpcComponent and passes that to the typed
 * Trigger or Reverse. Where an act must be undone to a former value, Trigger keeps that value in a
 * field and Reverse writes it back, so Reverse relies on a Trigger before it. DecorationNpcFly and
 * DecorationNpcPlayAnimation have no Reverse of their own: going back leaves what they did.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>An item that acts on the character of its group. Without one it does nothing.</summary>
public abstract class ActorItem : CutsceneItem
{
    [NotUsed]
    public sealed override void Trigger(Node? actor)
    {
        if (actor?.Get<DecorationNpcComponent>() is { } npc)
            Trigger(npc);
    }

    [NotUsed]
    public sealed override void Reverse(Node? actor)
    {
        if (actor?.Get<DecorationNpcComponent>() is { } npc)
            Reverse(npc);
    }

    [NotUsed] protected abstract void Trigger(DecorationNpcComponent npc);
    [NotUsed] protected virtual void Reverse(DecorationNpcComponent npc) { }
}

/// <summary>Leads a property of a character from where it stands to a value.</summary>
/// <param name="to">Asked when the curve begins: a place of the map may have come only by then.</param>
public sealed class ActorCurve(ActorCurve.Property property, Func<Vector4> to, Ease ease) : ActorItem
{
    Vector4 start, end;

    public sealed record Property(Func<DecorationNpcComponent, Vector4> Get, Action<DecorationNpcComponent, Vector4> Set);

    /// <summary>
    /// Needs Trigger first, which fills start and end. From 0 to 10, an eased share of 0.25 sets
    /// 2.5. A curve without duration is shown just once, with share 1, and so jumps to its end.
    /// </summary>
    public override void Show(Node? actor, float share)
    {
        if (actor?.Get<DecorationNpcComponent>() is { } npc)
            property.Set(npc, Vector4.Lerp(start, end, ease.At(share)));
    }

    /// <summary>
    /// Both ends are taken anew at each trigger, so a scene that loops starts the curve from where
    /// the character stands by then.
    /// </summary>
    protected override void Trigger(DecorationNpcComponent npc) => (start, end) = (property.Get(npc), to());
    protected override void Reverse(DecorationNpcComponent npc) => property.Set(npc, start);
}

public sealed class DecorationNpcChangeArea(int AreaId) : ActorItem
{
    int preAreaId;

    /// <summary>
    /// Keeps what ChangeAreaId gives back, which Reverse hands to the same method.
    /// </summary>
    protected override void Trigger(DecorationNpcComponent npc) => preAreaId = npc.ChangeAreaId(AreaId);
    protected override void Reverse(DecorationNpcComponent npc) => npc.ChangeAreaId(preAreaId);
}

public sealed class DecorationNpcFly(Func<Vector2> place) : ActorItem
{
    protected override void Trigger(DecorationNpcComponent npc) => npc.Fly(place());
}

public sealed class DecorationNpcHide : ActorItem
{
    protected override void Trigger(DecorationNpcComponent npc) => npc.Node.Active = false;
    protected override void Reverse(DecorationNpcComponent npc) => npc.Node.Active = true;
}

public sealed class DecorationNpcShow : ActorItem
{
    protected override void Trigger(DecorationNpcComponent npc) => npc.Node.Active = true;
    protected override void Reverse(DecorationNpcComponent npc) => npc.Node.Active = false;
}

/// <param name="Angle">Where an animator figure turns, in place of the direction.</param>
public sealed class DecorationNpcPlayAnimation(
    string AnimationName, bool Loop, DecorationWalkDirection Direction, float? Angle) : ActorItem
{
    protected override void Trigger(DecorationNpcComponent npc)
    {
        // An angle wins, and the direction is then ignored. The last argument lets an animator
        // figure take up the clip at its next update.
        if (Angle is { } angle)
            npc.PlayAnimationWithAngle(AnimationName, angle, Loop, 1, false);
        else
            npc.PlayAnimationWithCheck(AnimationName, Loop, Direction, 1, false);
    }
}

public sealed class DecorationNpcSetWalkAnim(string WalkAnimationName) : ActorItem
{
    string? preAnimName;

    /// <summary>
    /// Changes no clip by itself: the name counts from the character's next Walk.
    /// </summary>
    protected override void Trigger(DecorationNpcComponent npc) => preAnimName = npc.SetWalkAnimationName(WalkAnimationName);
    protected override void Reverse(DecorationNpcComponent npc) => npc.SetWalkAnimationName(preAnimName);
}

public sealed class DecorationNpcSetWalkAnimSpeed(float WalkAnimationSpeed) : ActorItem
{
    float preSpeed;

    /// <summary>
    /// The right side is read before anything is assigned, so preSpeed gets the old speed and not
    /// the new one.
    /// </summary>
    protected override void Trigger(DecorationNpcComponent npc) => (preSpeed, npc.WalkSpeed) = (npc.WalkSpeed, WalkAnimationSpeed);
    protected override void Reverse(DecorationNpcComponent npc) => npc.WalkSpeed = preSpeed;
}

/// <param name="Content">A text, or several with a space between: a scene that loops says them in turn.</param>
public sealed class DecorationTalkBubbleShow(string Content, Vector3 Diff) : ActorItem
{
    readonly string[] texts = Content.Split(' ');

    protected override void Trigger(DecorationNpcComponent npc)
    {
        // ChooseTalk may choose nothing, and then no bubble is shown.
        if (DecorationNpcComponent.ChooseTalk(texts) is { } text)
            npc.ShowTalkBubble(text, Diff);
    }

    protected override void Reverse(DecorationNpcComponent npc) => npc.HideTalkBubble(out _);
}

public sealed class DecorationTalkBubbleHide : ActorItem
{
    string content = "";
    Vector3 diff;

    /// <summary>
    /// Hiding gives out the text and the offset, with which Reverse shows the same bubble again.
    /// </summary>
    protected override void Trigger(DecorationNpcComponent npc) => content = npc.HideTalkBubble(out diff);
    protected override void Reverse(DecorationNpcComponent npc) => npc.ShowTalkBubble(content, diff);
}
