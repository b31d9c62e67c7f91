using System.Numerics;

namespace Dwellory;

/// <summary>The speech bubble of a character on the map. A text of one line gets a narrow one.</summary>
public sealed class UIWorldSceneNPCDialogController : FollowTargetBase
{
    public const string Template = "UI/UIWorld/UIWorldSceneNPCDialog";

    const string Tall = "DialogBgImage", Narrow = "DialogBgImageSingleLine";
    const float TwoLines = 40, CountersHeight = 70;

    string content = "";

    public bool IsShort { get; private set; }

    /// <summary>Its words belong to the character's round, not to a story: they give way, and are never shown cut off.</summary>
    public bool IsSmallTalk { get; set; }

    bool GivesWay => IsSmallTalk && (GameMain.App.WorldGuideMgr.IsRunning || GameMain.App.StoryMgr.IsRunning
        || GameMain.App.WorldMgr.BuildUIMode != BuildUIMode.Normal);

    bool IsCutOff
    {
        get
        {
            var bubble = this.Part(IsShort ? Narrow : Tall);
            var area = bubble.WithRect().Area;
            var (low, high) = (bubble.LocalToScreen(new Vector2(area.X, area.Y)), bubble.LocalToScreen(new Vector2(area.Right, area.Top)));
            return low.X < 0 || low.Y < 0 || high.X > Screen.Width || high.Y > Screen.Height - CountersHeight;
        }
    }

    protected override void OnCreated() => Node.GetOrAdd<HiddenWhenCovered>();

    /// <param name="content">The key of a text.</param>
    /// <param name="diff">How far from its target, in world units.</param>
    public void Show(string content, Vector3 diff)
    {
        (this.content, _diff, Node.Active) = (content, diff, true);
        var text = LocalizationManager.Instance.GetLocalizedString(content);
        IsShort = Fill(Tall, text).Height < TwoLines;
        Fill(Narrow, text);
        this.Part(Tall).Active = !IsShort;
        this.Part(Narrow).Active = IsShort;
        Node.Active = !GivesWay;
    }

    protected override void OnLateUpdate(float seconds)
    {
        base.OnLateUpdate(seconds);
        if (GivesWay || IsSmallTalk && IsCutOff)
            Node.Active = false;
    }

    /// <summary>Gives back what <see cref="Show"/> needs to bring it back, the first time.</summary>
    public string Hide(out Vector3 diff)
    {
        (diff, Node.Active) = (_diff, false);
        (var shown, content) = (content, "");
        return shown;
    }

    public void FollowTarget(Node target) => FollowTarget(Node, target);

    Rect Fill(string bubble, string text)
    {
        var label = this.Part<LocalizeTextLabel>(bubble + "/ContentText");
        this.Part(bubble).Active = true;
        label.SetText(text);
        this.Part(bubble).LayoutNow();
        return label.Node.WithRect();
    }
}
