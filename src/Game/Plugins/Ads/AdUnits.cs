namespace Nuvlet;

/// <summary>A loaded ad as its provider reports it. Two of them are the same only if they are one object.</summary>
public sealed class AdsUnitDefine
{
    string? _key;

    public string? m_PluginParam { get; set; }

    /// <summary>The name under which the provider is registered.</summary>
    public string m_PluginName { get; set; } = "";

    [NotUsed] public string? m_Placement { get; set; }
    public AD_Type m_Type { get; set; }

    /// <summary>It leaves the ready lists once it was shown.</summary>
    public bool m_DestorySelf { get; set; } = true;

    public float m_EcpmFloor { get; set; }
    public int m_Weight { get; set; }

    public string GetKey() => _key ??= $"{m_PluginParam}@{m_PluginName}";
}

/// <summary>The order of ready units: the highest floor first, then the highest weight.</summary>
public static class AdDispatcher
{
    public static void SortAdUnits(List<AdsUnitDefine>? sources) =>
        sources?.Sort(static (one, other) => (other.m_EcpmFloor, other.m_Weight).CompareTo((one.m_EcpmFloor, one.m_Weight)));

    public static AdsUnitDefine? PickAdsUnitDefine(List<AdsUnitDefine>? sources, bool removeOriginAdsUnit)
    {
        SortAdUnits(sources);
        if (sources is not [var best, ..])
            return null;
        if (removeOriginAdsUnit)
            sources.RemoveAt(0);
        return best;
    }
}

/// <summary>Floors by placement, for providers that keep their own.</summary>
[NotUsed]
public sealed class AdsPlacementEcpmMap
{
    readonly Dictionary<string, float> m_PlacementEcpmMap = [];

    public static AdsPlacementEcpmMap Instance { get; } = new();

    public void Put(string placement, float ecpm)
    {
        if (placement != "0")
            m_PlacementEcpmMap[placement] = ecpm;
    }

    public float GetEcpmFloor(string? placement) => m_PlacementEcpmMap.GetValueOrDefault(placement ?? "");
}

/// <summary>The base for providers that wrap each of their units.</summary>
[NotUsed]
public class AdUnit
{
    public enum AdUnitProgress { Inited, Loading, Loaded, Watching, Watched }

    public AdUnitProgress m_Progress { get; protected set; }
    public AdsUnitDefine m_AdsUnitDefine { get; } = new();
    public bool disposed { get; protected set; }

    public virtual void Cache() { }
    public virtual void Play() { }
    public virtual bool IsReady() => false;
    public virtual void Dispose() { }
    public virtual string GetPlacement() => "";
}
