namespace Dwellory;

/// <summary>Shows the notices of <see cref="ServerPushModule"/> on the home map, one at a time.</summary>
public sealed class ServerPushManager
{
    const float M_MIN_INTERVAL = 3; // seconds

    readonly ServerPushModule m_ServerPushModule = GameMain.App.ModuleMgr.FindModule<ServerPushModule>();
    float m_NoticeInterval;

    public void Update(float elapsed)
    {
        if (!SceneFsm.IsAtHome)
            return;
        m_NoticeInterval += elapsed;
        if (m_NoticeInterval >= M_MIN_INTERVAL)
            ShowNotice();
    }

    public void ShowNotice()
    {
        // Neither the wheel, nor a greeting, nor a guide is to be covered: the notice comes as soon as they are gone.
        if (!UIRoot.Instance.IsHomeClear)
            return;
        m_NoticeInterval = 0;
        if (m_ServerPushModule.GetNotice() is { } notice)
            UIManager.Instance.OpenWindow<CommonNoticeController>()?.PopNoticeTip(notice);
    }

    public void Clean() => m_ServerPushModule.ClearAllNotice();
}
