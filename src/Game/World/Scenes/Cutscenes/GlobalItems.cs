/*
 * Lets a cutscene act on the home map, its evening and the loading mask rather than on one
 * character. GlobalItem drops the actor that Cutscene hands over and calls the Trigger or Reverse
 * without arguments. An item that doesn't override Reverse leaves its effect in place when the
 * scene goes back over it.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>An item that acts on the map.</summary>
public abstract class GlobalItem : CutsceneItem
{
    /// <summary>
    /// Looked up at each use, so no item holds on to a manager.
    /// </summary>
    protected static DecorationManager Map => GameMain.App.DecorationMgr;

    [NotUsed] public sealed override void Trigger(Node? actor) => Trigger();
    [NotUsed] public sealed override void Reverse(Node? actor) => Reverse();

    [NotUsed] protected abstract void Trigger();
    [NotUsed] protected virtual void Reverse() { }
}

public sealed class DecorationBuild(int BuildingPointId, int BuildingId, bool IsBuildAll) : GlobalItem
{
    /// <summary>
    /// Has no Reverse: what was built stays when the scene goes back.
    /// </summary>
    protected override void Trigger() => DecorationNpcComponent.Build(BuildingPointId, BuildingId, IsBuildAll);
}

public sealed class DecorationLoadingShow : GlobalItem
{
    protected override void Trigger() => UIRoot.Instance.ShowMaskLoading(0);
    protected override void Reverse() => UIRoot.Instance.HideMaskLoading();
}

public sealed class DecorationLoadingHide : GlobalItem
{
    protected override void Trigger() => UIRoot.Instance.HideMaskLoading();
    protected override void Reverse() => UIRoot.Instance.ShowMaskLoading(0);
}

/// <param name="PlayBuildingPointAnimation">Whatever stands on the point plays it.</param>
public sealed class DecorationPlayBuildingAnimation(
    int BuildingPointId, int BuildingId, string AnimationName, bool PlayBuildingPointAnimation)
    : GlobalItem
{
    protected override void Trigger()
    {
        // For the point's animation BuildingId isn't used; SceneReader chooses this way when the
        // building is 0 or not given.
        if (PlayBuildingPointAnimation)
            Map.BuildingPointPlayAnimation(BuildingPointId, AnimationName);
        else
            Map.BuildingPlayAnimation(BuildingPointId, BuildingId, AnimationName);
    }
}

public sealed class DecorationPlayEffect(string EffectPath, float seconds) : GlobalItem
{
    protected override void Trigger() => Map.PlayEffect(EffectPath, seconds);
}

public sealed class DecorationUpdateIdleStory(string NpcName, string StoryPath) : GlobalItem
{
    protected override void Trigger() => Map.CurrentWorld?.UpdateNpcForeverAnimation(NpcName, StoryPath, false);
}

/// <param name="isLit">All lights of the hill are lit as the evening falls.</param>
/// <param name="stays">Day comes only when the player builds or leaves home; otherwise it comes with the story's end.</param>
public sealed class DecorationEvening(float seconds, bool isLit, bool stays) : GlobalItem
{
    /// <summary>
    /// Does nothing while there is no current world or it has no evening.
    /// </summary>
    protected override void Trigger() => Map.CurrentWorld?.Evening?.Fall(seconds, isLit, stays);
    protected override void Reverse() => Map.CurrentWorld?.Evening?.Break(0);
}

public sealed class DecorationLight(Func<Vector2> place, float reach) : GlobalItem
{
    /// <summary>
    /// The place is asked when the item triggers, and not at all without an evening, because the
    /// null check skips the arguments too.
    /// </summary>
    protected override void Trigger() => Map.CurrentWorld?.Evening?.LightAround(place(), reach);
}
