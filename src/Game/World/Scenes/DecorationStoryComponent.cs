using System.Globalization;
using System.Numerics;

namespace Dwellory;

/// <summary>The root of a little scene: who plays in it, and where each of them begins.</summary>
public sealed class DecorationStoryComponent : Component
{
    readonly List<(string Name, Func<Vector2> Place, bool IsActive)> cast = [];
    Node? contentRoot;

    /// <summary>The area in whose band of depth the characters move.</summary>
    public int AreaId { get; set; } = 100;

    /// <summary>The points that must be built before the characters come for it. Only a scene that plays for ever waits.</summary>
    public IReadOnlyList<int> After { get; set; } = [];

    public IReadOnlyList<string> NpcNameList => cast.ConvertAll(npc => npc.Name);
    public IReadOnlyList<bool> NpcActiveList => cast.ConvertAll(npc => npc.IsActive);

    /// <summary>Within the map's content, as the places lie now.</summary>
    public IReadOnlyList<Vector3> NpcLocalPositionList => cast.ConvertAll(npc =>
    {
        var place = DecorationPropertyComponent.ConvertBuildingPosition(AreaId, FindAreaBaseAnchor(), new Vector3(npc.Place(), 0), 0);
        return Content is { } map ? new Vector3(map.WorldToLocal(place.AsVector2()), place.Z - map.WorldZ) : place;
    });

    // For those who write scenes; the game reads neither.
    [NotUsed] public Vector2 CameraInitPosition { get; set; }
    [NotUsed] public float CameraInitSize { get; set; } = 5;

    public Cutscene Cutscene => Node.GetOrAdd<Cutscene>();

    Node? Content => contentRoot ??= SceneRoot.Instance.mRoot.Find("WorldMap/" + DecorationWorld.ContentPath);

    public void BindContentRoot(Node contentRoot) => this.contentRoot = contentRoot;

    public void AddNpc(string name, Func<Vector2> place, bool isActive) => cast.Add((name, place, isActive));

    public Vector3 FindAreaBaseAnchor() => DecorationPropertyComponent.FindBaseAnchor(Content, AreaId);
}

/// <summary>The cheers of each character, as lines such as "chef#wave,1.5#jump,2".</summary>
[NotUsed]
public sealed class DecorationStoryCenter : Component
{
    public List<string> NpcHappyDataList { get; } = [];

    public List<NpcHappyData> GetHappyDataList() => NpcHappyDataList.ConvertAll(line =>
    {
        var pieces = line.Split('#');
        var cheers = pieces.Skip(1).Select(piece => piece.Split(',')).ToList();
        return new NpcHappyData(
            pieces[0], cheers.ConvertAll(cheer => cheer[0]),
            cheers.ConvertAll(cheer => float.Parse(cheer[1], CultureInfo.InvariantCulture)));
    });
}

[NotUsed]
public sealed record NpcHappyData(string NpcName, List<string> AnimationNameList, List<float> DurationList);

/// <summary>Takes the calls of older scenes, which have no effect.</summary>
[NotUsed]
public sealed class DecorationStoryControlCenter : Component
{
    public void PlayBuildingAnimation() { }
    public void PlayBuildingPointAnimation() { }
    public void PlayEffect() { }
}
