using System.Numerics;

namespace Dwellory;

/// <summary>Somebody's face and a bubble with what they say.</summary>
public sealed class GuideNpcSay : Component
{
    /// <summary>The chef, and the gardener for all that is outside the kitchens.</summary>
    public const string ChefPath = "Guide/Prefabs/GuideNpc", OuterPath = "Guide/Prefabs/GuideNpcOuter";

    const float TabletScale = 0.8f;

    LocalizeTextLabel m_DialogText = null!;
    Node body = null!, goOn = null!;
    float widest;

    public bool IsShow => Node.Active;

    public static GuideNpcSay Create(string path, Node parent) =>
        GuideTemplates.Create<GuideNpcSay>(path, parent, static bubble => bubble.FindParts());

    void FindParts()
    {
        (body, goOn, m_DialogText) = (this.Part("Body"), this.Part("Body/GoOn"), this.Part<LocalizeTextLabel>("Body/Bubble/Text"));
        widest = Node.WithRect().Width;
        if (DeviceHelper.IsTablet)
            Node.SetScale(TabletScale);
    }

    public void Show() => Node.Active = true;
    public void Hide() => Node.Active = false;

    public void NpcSay(string key, Vector2 canvasPoint, bool animate)
    {
        Node.Move(canvasPoint.X, canvasPoint.Y);
        Show();
        m_DialogText.SetText(LocalizationManager.Instance.GetLocalizedString(key));
        m_DialogText.FitFrame(Node, widest);
        if (animate)
            body.PopOpen();
    }

    /// <summary>Shows the sign that says: a tap anywhere goes on.</summary>
    public void SetGoOnVisible(bool visible) => goOn.Active = visible;
}
