namespace Dwellory;

/// <summary>One reward of the reward window: its icon and how much of it.</summary>
public sealed class CommonRewardItemController : Component
{
    Node icon = null!;
    LocalizeTextLabel amount = null!;
    CommonItemController? item;
    Proceeds proceeds = null!;

    protected override void OnCreated()
    {
        icon = this.Part("Image");
        amount = this.Part<LocalizeTextLabel>("Text");
    }

    public void SetData(Proceeds proceeds)
    {
        this.proceeds = proceeds;
        item = CommonUtils.GetCommonItemUi(proceeds.m_ResourceId, icon);
        amount.SetText(proceeds.m_ResourceId is ConstDefine.RESOURCE_INFINITY_ENERGY_ID or ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE
            ? GameMain.App.ClientHelper.ParsenfinityEnergyText(proceeds.m_Amount)
            : "x" + proceeds.m_Amount);
    }

    /// <summary>Flies the reward to its counter on the main screen; elsewhere the counters only hear of it.</summary>
    public void PlayFlyEffect()
    {
        var (id, count) = (proceeds.m_ResourceId, proceeds.m_Amount);
        if (UIManager.Instance.GetOpenWindow<UIWorldMainController>() is { } main)
            main.AotoPlayFlyAddRewardAnimation(id, count, icon.WorldPosition, static () => { });
        else
            EventDispatcher.Instance.DispatchEvent(new CurrencyChangeEvent(id, UserDataMoudule.Instance.GetResourceAmount(id), 0));
    }

    public void Recycle()
    {
        item?.Node.Destroy();
        item = null;
        SceneObjectPoolManager.Return(Node);
    }
}
