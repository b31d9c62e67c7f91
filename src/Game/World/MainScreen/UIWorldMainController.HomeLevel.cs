using System.Numerics;

namespace Dwellory;

/// <summary>Home experience flies to the crown, fills its bar and, at a new level, shows what that pays.</summary>
public sealed partial class UIWorldMainController
{
    const string HomeLevelGroup = TopGroup + "HomeLevel/";
    const float BarSeconds = 0.3f;

    Node levelRoot = null!;
    LocalizeTextLabel levelText = null!;
    Slider expSlider = null!, expLightSlider = null!;
    UIHomeLevelUpNotice? levelUpNotice;
    Tween? filling;

    /// <summary>Experience that is on its way to the crown.</summary>
    int gains;

    /// <summary>The home level that the crown shows; it follows the save when the experience has landed.</summary>
    public int UIHomeLevel { get; private set; }

    static float StoredExpShare => ChooseProgressData.ShareOfHomeLevel(Player.HomeLevel, Player.HomeExp);

    void BindHomeLevel()
    {
        expSlider = this.Part<Slider>(HomeLevelGroup + "HomeLevelSchedule");
        expLightSlider = this.Part<Slider>(HomeLevelGroup + "HomeLevelSchedule/Fill Area_Light");
        levelRoot = expSlider.Part("CrownImage");
        levelText = levelRoot.Part<LocalizeTextLabel>("LevelNumText");
        this.Follow(ShowHomeLevel);
    }

    void ShowHomeLevel()
    {
        if (Map.IsBuilding || gains > 0 || filling is { IsDone: false })
            return;
        UIHomeLevel = Player.HomeLevel;
        levelText.SetText(UIHomeLevel);
        ShowExp(StoredExpShare);
    }

    /// <param name="currentExp">The experience after the gain.</param>
    /// <param name="homeLevel">The level after the gain.</param>
    /// <param name="list">What the new level pays; null when there is none.</param>
    public void PlayAddExpAnimation(int addExp, Vector3 startPosition, int currentExp, int homeLevel, List<Proceeds>? list, Action? cb)
    {
        if (addExp <= 0)
        {
            cb?.Invoke();
            return;
        }
        gains++;
        AudioManager.PlaySound(DecorationSound.HOME_GET_EXP);
        Effects.FlyExp(startPosition.AsVector2(), PlaceOf(levelRoot), delayTime: 0.5f, endDelayTime: 0.5f, time: 1.5f, finishDuration: 2,
            addExp, () => PlayHomeExpChangeAnimation(currentExp, homeLevel, list, () =>
            {
                gains--;
                cb?.Invoke();
            }));
    }

    /// <summary>The callback carries a build on, so it is called even when the window has gone meanwhile.</summary>
    public void PlayHomeExpChangeAnimation(int exp, int homeLevel, List<Proceeds>? list, Action? callback) =>
        UIRoot.Instance.Run(() => ChangeHomeExp(homeLevel, list, callback));

    async Task ChangeHomeExp(int homeLevel, List<Proceeds>? list, Action? callback)
    {
        if (IsAlive)
            FillExp(homeLevel);
        await Wait.RealSeconds(BarSeconds);
        if (list is not null && IsAlive)
        {
            await Wait.Answer<bool>(closed => PopupLevelUpRewardWindow(list, () => closed(true)));
            AudioManager.PlaySound(DecorationSound.HOME_LEVEL_UP);
            if (IsAlive)
                _ = MoveExp(StoredExpShare);
        }
        callback?.Invoke();
    }

    public void PopupLevelUpRewardWindow(List<Proceeds> proceedsList, Action? windowCloseCallback)
    {
        levelUpNotice ??= GameMain.App.ObjectPoolMgr
            .SpawnSceneObject(UIHomeLevelUpNotice.Path, this.Part(HomeLevelGroup + "LevelUpInstantiatePoint"))!
            .GetOrAdd<UIHomeLevelUpNotice>();
        levelUpNotice.Popup(proceedsList, windowCloseCallback);
    }

    void FillExp(int homeLevel)
    {
        AudioManager.PlaySound(DecorationSound.HOME_ADD_EXP);
        if (UIHomeLevel == homeLevel)
            MoveExp(StoredExpShare);
        else if (UIHomeLevel < homeLevel)
            MoveExp(1).Then(() =>
            {
                ShowExp(0);
                levelText.SetText(homeLevel);
            });
        UIHomeLevel = homeLevel;
        levelRoot.GetAbove<Animator>()?.Trigger("HomeLevel_up");
    }

    Tween MoveExp(float share) => filling = Tween.Number(expSlider.Value, share, BarSeconds, ShowExp, expSlider.Node);

    void ShowExp(float share) => expSlider.Value = expLightSlider.Value = share;

    /// <summary>The bubble below the crown with the first two rewards of a new home level.</summary>
    public sealed class UIHomeLevelUpNotice : Component
    {
        public const string Path = "UI/UIWorld/UIWorldHomeLevelUpNotice";

        UIHomeLevelUpNoticeCell[] cells = [];

        protected override void OnCreated() =>
            cells = [.. Enumerable.Range(1, 2).Select(n => this.Part<UIHomeLevelUpNoticeCell>($"RewardGroup/RewardCell{n}"))];

        public void Popup(List<Proceeds> proceedsList, Action? windowCloseCallback) => UIRoot.Instance.Run(async () =>
        {
            Node.Active = true;
            Node.Get<Animator>()?.Trigger("UIWorldHomeLevelUpNotice_appear");
            foreach (var (i, cell) in cells.Index())
                if (i < proceedsList.Count)
                    cell.Show(proceedsList[i]);
                else
                    cell.Hide();
            await Wait.Seconds(3);
            Node.Get<Animator>()?.Trigger("UIWorldHomeLevelUpNotice_disappear");
            await Wait.Seconds(0.8);
            Node.Active = false;
            windowCloseCallback?.Invoke();
        });
    }

    /// <summary>One reward of the bubble. It shows for a second and flies on to its counter.</summary>
    public sealed class UIHomeLevelUpNoticeCell : Component
    {
        public void Show(Proceeds proceeds)
        {
            Node.Active = true;
            var icon = this.Part<Image>("IconImage");
            icon.Sprite = Icons.OfResource(proceeds.m_ResourceId);
            this.Part<LocalizeTextLabel>("LevelUpText").SetText(RewardView.AmountText(proceeds, AmountStyle.Times));
            Tween.Later(1, () => UIManager.Instance.GetUIWindow<UIWorldMainController>()
                ?.AotoPlayFlyAddRewardAnimation(proceeds.m_ResourceId, proceeds.m_Amount, icon.Node.WorldPosition, null));
        }

        public void Hide() => Node.Active = false;
    }
}

/// <summary>Home experience has changed, and perhaps the level with it.</summary>
[NotUsed]
public sealed class HomeExpChangeEvent(int exp, int from, int to) : BaseEvent("HOME_EXP_CHANGED")
{
    public int Exp { get; } = exp;
    public int LevelFrom { get; } = from;
    public int LevelTo { get; } = to;
}
