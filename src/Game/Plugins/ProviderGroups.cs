/*
 * Keeps a list of services and passes one call on to each of them in the order they were added,
 * while disposal runs backwards; GroupLogProvider does this for logs and error reports.
 */
namespace Nuvlet;

/// <summary>Several services of one kind that are called together.</summary>
public class GroupServiceProvider
{
    protected List<IServiceProvider> m_AllService { get; } = [];

    [NotUsed]
    public void AddService(IServiceProvider? provider)
    {
        // A service added twice would otherwise get each call twice.
        if (provider is not null && !m_AllService.Contains(provider))
            m_AllService.Add(provider);
    }

    /// <summary>Releases and drops all services, the last one first.</summary>
    [NotUsed]
    public virtual void DisposePlugin(string pluginId)
    {
        // Going backwards, RemoveAt shifts no element that is still to be visited.
        for (var i = m_AllService.Count - 1; i >= 0; i--)
        {
            m_AllService[i].DisposePlugin(pluginId);
            m_AllService.RemoveAt(i);
        }
    }

    public override string ToString() => "{\n" + string.Concat(m_AllService.Select(static (service, position) =>
        $"\tpluginId:{service.m_PluginDefine.m_PluginParam}, pluginType:{service.m_PluginDefine.m_PluginName}, "
        + $"pluginPosition:{position}, version:{service.m_PluginDefine.m_PluginVersion}\n")) + "}\n";
}

public sealed class GroupLogProvider : GroupServiceProvider
{
    [NotUsed]
    public void SendLog(string logFilePath)
    {
        foreach (var provider in m_AllService.Cast<ILogProvider>())
            provider.SendLog(logFilePath);
    }

    public void SendErrorReport(PARAMErrorReport report)
    {
        // AddService takes any IServiceProvider, but this group needs ILogProvider: the cast
        // throws on reaching another kind.
        foreach (var provider in m_AllService.Cast<ILogProvider>())
            provider.SendErrorReport(report);
    }
}
