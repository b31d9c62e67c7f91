using System.Numerics;

namespace Dwellory;

/// <summary>
/// Taps on the kitchen. Each place has an invisible area for them; where several lie over each other, the nearest that
/// has something to do takes the tap.
/// </summary>
public sealed partial class DeskController
{
    readonly Dictionary<string, BaseComponent> responseMap = [];

    /// <summary>What lies under the last tap and may be touched, the nearest first.</summary>
    readonly List<(Node Area, BaseComponent Place)> hits = [];

    double lastClickTime;
    string lastClickArea = "";

    /// <summary>Parent of all tap areas: taps are measured in its space.</summary>
    public Node ResponseRoot { get; private set; } = null!;

    public List<Node> ResponseAreas { get; } = [];
    public bool AllowClickDesk { get; private set; }
    public bool AllowDoubleClickDesk { get; private set; }

    public void SetAllowClickDesk(bool allow) => AllowClickDesk = allow;
    public void SetAllowDoubleClickDesk(bool allow) => AllowDoubleClickDesk = allow;

    void InitResponseAreas()
    {
        ResponseRoot = Node.Part("ResponseArea");
        foreach (var child in ResponseRoot.Children.ToList())
            if (child.Children.Count == 0)
                ResponseAreas.Add(child);
            else
                foreach (var area in child.Children.ToList())
                {
                    area.SetParent(ResponseRoot);
                    ResponseAreas.Add(area);
                }
        ResponseRoot.Active = false;
    }

    /// <summary>
    /// Binds a place to the tap area of its name, or to the one for its level if there is such. The first place that asks gets
    /// it.
    /// </summary>
    public void BindResponseArea(string areaName, BaseComponent component, int level)
    {
        if (level < 0)
            return;
        var name = ResponseAreas.Exists(area => area.Name == areaName + "Level" + level) ? areaName + "Level" + level : areaName;
        if (ResponseAreas.Exists(area => area.Name == name))
            responseMap.TryAdd(name, component);
    }

    /// <summary>Where a place takes its taps, if it takes any.</summary>
    public Node? GetResponseArea(BaseComponent place) => ResponseAreas.Find(area => responseMap.GetValueOrDefault(area.Name) == place);

    /// <summary>The tap areas of all that the kitchen has by now.</summary>
    public IEnumerable<Node> OpenPlaces => ResponseAreas.Where(area => responseMap.ContainsKey(area.Name));

    /// <summary>Reads the taps of this frame, or takes the one that a lesson hands on.</summary>
    /// <param name="clickPos">A tap in the space of <see cref="ResponseRoot"/>; without one the pointers are read.</param>
    /// <param name="force">The tap counts even while the desk takes none.</param>
    public void CheckClickEvent(Vector2? clickPos, bool force)
    {
        if (!AllowClickDesk && !force)
            return;
        if (clickPos is { } place)
        {
            Tap(place);
            return;
        }
        // A tap may pause the level and with it end the others.
        for (var i = 0; i < Pointer.Touches.Count; i++)
            if (Pointer.Touches[i].IsNew)
                Tap(ResponseRoot.ScreenToLocal(Pointer.Touches[i].Position));
    }

    void Tap(Vector2 point)
    {
        FindHits(point);
        var now = Time.RealNow;
        if (hits.Find(static hit => hit.Place.Precheck_OnBtnClick()).Place is { } acting)
        {
            ForgetTap();
            acting.OnBtnClick(doScale: true);
            TellGuide(GGEventTypeEnum.TouchArea, acting.BaseAreaId);
        }
        else if (AllowDoubleClickDesk && now - lastClickTime <= GameCommonConst.C_ClickDeltaTimeDuration
            && hits.Find(hit => hit.Area.Name == lastClickArea && hit.Place.Precheck_OnDoubleClick()).Place is { } twice)
        {
            ForgetTap();
            twice.OnDoubleClick(doScale: true);
            TellGuide(GGEventTypeEnum.TouchArea, twice.BaseAreaId);
        }
        else if (hits is [var (area, idle), ..])
        {
            // Nothing to do here: the thing answers all the same, and says "not now".
            idle.OnBtnClick(doScale: true);
            idle.Node.Shake();
            TellGuide(GGEventTypeEnum.TouchArea, idle.BaseAreaId);
            (lastClickTime, lastClickArea) = (now, area.Name);
        }
    }

    void FindHits(Vector2 point)
    {
        hits.Clear();
        foreach (var area in ResponseAreas)
            if (area.Rect!.Area.Contains(point - MiddleOf(area)) && responseMap.TryGetValue(area.Name, out var place)
                && !GameGuideManager.Instance.IsAreaIdInBlackList(place.BaseAreaId))
                hits.Add((area, place));
        hits.Sort((a, b) => (MiddleOf(a.Area) - point).LengthSquared().CompareTo((MiddleOf(b.Area) - point).LengthSquared()));

        static Vector2 MiddleOf(Node area) => new(area.Position.X, area.Position.Y);
    }

    void ForgetTap() => (lastClickTime, lastClickArea) = (double.MinValue, "");
}
