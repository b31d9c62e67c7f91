using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Dwellory;

/// <summary>Turns each opened link into a <see cref="DeepLinkEvent"/>, and keeps the latest query over a restart.</summary>
public sealed class DeepLinkPlugin : Manager<DeepLinkPlugin>
{
    public const string QueryKey = "DeepLinkRawQueryString";

    public void Init()
    {
        LinkSource.Instance.LinkActivated -= Instance_LinkActivated;
        LinkSource.Instance.LinkActivated += Instance_LinkActivated;
        DebugUtil.Log("DeepLink New Init Finished");
    }

    // A coupon's id is as good as the coupon, so only the route is logged and reported.
    public void Instance_LinkActivated(LinkActivation activation)
    {
        var (address, route) = (activation.Uri.Split('?')[0], $"route={activation.QueryString["route"]}");
        DebugUtil.Log("DeepLink New Uri: {0}?{1}", address, route);
        if (activation.RawQueryString == "")
            return;
        EventManager.Instance.Trigger<DeepLinkEvent>().Data(activation.QueryString).Trigger();
        Stage.Store.Set(QueryKey, activation.RawQueryString);
        BIManager.Instance.SendCommonGameEvent(CommonGameEventType.DeepLink, address, route);
    }
}
