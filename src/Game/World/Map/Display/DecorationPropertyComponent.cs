using System.Numerics;

namespace Dwellory;

/// <summary>
/// The rules of depth, and a few marks on pieces of the map's art. A larger z is farther away; each area has a band of
/// its own, in which things lie the farther the higher they stand.
/// </summary>
public sealed partial class DecorationPropertyComponent : Component
{
    const int Band = 100;
    const int AreaWithoutBand = 999;
    const float AreaSurfaces = 2000, CommonSurfaces = 3000, LayerStep = 0.01f;
    const int Millionths = 1_000_000;

    /// <summary>Where each area's band begins.</summary>
    public static readonly IReadOnlyDictionary<int, int> AreaBaseZDict = new Dictionary<int, int>
    {
        [103] = -1000, [300] = -900, [102] = -800, [100] = -700, [110] = -600, [101] = -500,
        [104] = -400, [105] = -300, [108] = -200, [106] = -100, [107] = 0, [109] = 100,
    };

    /// <summary>The areas whose full art comes with the program.</summary>
    public static readonly IReadOnlySet<int> InitialArea = new HashSet<int> { 100, 101, 300 };

    // For those who arrange art; the game reads none of them.
    [NotUsed] public bool IsIgnore { get; set; }
    [NotUsed] public bool IsDiscrete { get; set; }
    [NotUsed] public bool IsAnchorBottom { get; set; }
    [NotUsed] public bool IsAnchorTop { get; set; }
    [NotUsed] public float AnchorValue { get; set; } = 0.5f;
    [NotUsed] public bool IsGround { get; set; }
    [NotUsed] public bool IsSupportChildProperty { get; set; }
    [NotUsed] public bool IsUseChildSprite { get; set; }

    /// <summary>The picture keeps its colour while its building is selected. In a template: tag="NoBlink".</summary>
    public bool NoneBlinkInSelected { get; set; }

    internal static bool KeepsColor(Node picture) =>
        picture.Tag == "NoBlink" || picture.Get<DecorationPropertyComponent>() is { NoneBlinkInSelected: true };

    /// <summary>The place from which depth in an area is counted; zero when the map has none.</summary>
    internal static Vector3 FindBaseAnchor(Node? content, int areaId) =>
        content?.Find($"Areas/{areaId}/BaseAnchor")?.WorldPosition ?? default;

    [NotUsed]
    public static bool GetAreaBaseZ(int areaId, out int z)
    {
        if (AreaBaseZDict.TryGetValue(areaId, out z))
            return true;
        if (areaId != AreaWithoutBand)
            DebugUtil.LogError("GetAreaBaseZ error: not found area[{0}] base z, default return 0", areaId);
        return false;
    }

    /// <summary>Whether a depth lies in the area's band.</summary>
    [NotUsed]
    public static bool CheckAreaZ(int areaId, float z, out string? message)
    {
        message =
            GetAreaBaseZ(areaId, out var start) && z - start is < 0 or > Band ? $"z = {z}, not in [{start}, {start + Band}]" : null;
        return message is null;
    }

    public static float Y2Z(float y) => (float)Math.Round((double)y, 3);

    public static float ConvertBuildingZ(int areaId, Vector3 baseAnchor, float y) => Y2Z(y - baseAnchor.Y) + baseAnchor.Z;

    public static Vector3 ConvertBuildingPosition(int areaId, Vector3 baseAnchor, Vector3 position, float extraZ) =>
        position with { Z = ConvertBuildingZ(areaId, baseAnchor, position.Y) + extraZ };

    [NotUsed] public static Vector3 ConvertBaseAnchorPosition(int areaId, Vector3 position) => position with { Z = BaseZ(areaId) };
    [NotUsed]
    public static Vector3 ConvertMaxAnchorPosition(Vector3 baseAnchor, Vector3 position) =>
        ConvertBuildingPosition(0, baseAnchor, position, 0);
    [NotUsed]
    public static Vector3 ConvertGroundPosition(int areaId, Vector3 maxAnchor, Vector3 position) => position with { Z = maxAnchor.Z };

    [NotUsed]
    public static Vector3 ConvertSurfacePosition(int areaId, Vector3 baseAnchor, Vector3 position, int index) =>
        position with { Z = AreaSurfaces - LayerStep * index + BaseZ(areaId) };

    [NotUsed]
    public static Vector3 ConvertCommonSurfacePosition(Vector3 position, int index, float parentZ) =>
        position with { Z = CommonSurfaces - LayerStep * index + parentZ };

    [NotUsed] public static int FloatZToIntZ(float z) => (int)MathF.Floor(z * Millionths);
    [NotUsed] public static float IntZToFloatZ(int z) => (float)z / Millionths;

    [NotUsed]
    public static int CompareFloatZ(float z1, float z2) => (double)(z1 - z2) switch { > 0.000001 => 1, < -0.000001 => -1, _ => 0 };
    [NotUsed] public static int CompareIntZ(int z1, int z2) => z1.CompareTo(z2);

    static int BaseZ(int areaId) => GetAreaBaseZ(areaId, out var z) ? z : 0;
}
