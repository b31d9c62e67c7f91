namespace Dwellory;

/// <summary>A building that grows out of fragments: how many there are, then the way to build it, then a check mark.</summary>
public abstract class FragmentCard : Component
{
    const string Progress = "Background/ProgressGroup/";

    int fragmentId;

    DecorationBuilding? Building => BuildingOf(fragmentId);

    public static DecorationBuilding? BuildingOf(int fragmentId) =>
        Config.Common.GetFragementConfig(fragmentId) is { } row ? GameMain.App.DecorationMgr.FindBuilding(row.Building) : null;

    public static void SetBarPercent(LocalizeTextLabel label, Slider slider, int current, int maximum)
    {
        label.SetText($"{current}/{maximum}");
        slider.Value = maximum > 0 ? Math.Min(1, current / (float)maximum) : 1;
    }

    /// <summary>Lets a bar fill from what it shows to what the player has of a fragment, and so many more.</summary>
    public static Tween FillBar(LocalizeTextLabel label, Slider slider, int fragmentId, int more, float seconds)
    {
        SpringChallengeModel.GetFragmentAmount(fragmentId, out var held, out var need);
        return Tween.Number(slider.Value, (held + more) / (float)need, seconds, value => slider.Value = value, slider.Node)
            .InRealTime().Then(() => label.SetText($"{held + more}/{need}"));
    }

    /// <summary>Opens the choice of the fragment's building on the map.</summary>
    public static void GotoBuild(int fragmentId)
    {
        if (BuildingOf(fragmentId) is not { } building)
            return;
        DIZE.SendHomeEvent(HomeActionType.HomeEnter, "event");
        building.BuildingPoint.EnterDecorate(switchMode: true, building.Id);
    }

    /// <summary>False when the art is missing; its download has then been offered.</summary>
    protected abstract bool HasArt();

    protected abstract CollectionPreviewWindow? OpenPreview();

    protected override void OnCreated()
    {
        if (Node.Find("Background/ProgressGroup") is null)
            return;
        this.Bind("Background", OnTapFragment);
        this.Bind(Progress + "BuildButton", OnBtnFragment);
    }

    protected void Show(int id, FragmentState state)
    {
        fragmentId = id;
        this.Part<Image>("Background/ContentGroup/IconImage").Sprite = Icons.OfResource(id);
        if (Building is { } building)
            this.Part<LocalizeTextLabel>("Background/NameText").SetTerm(building.Config.Name);
        this.Part(Progress + "Slider").Active = state == FragmentState.Collecting;
        this.Part(Progress + "BuildButton").Active = this.Part("Background/StateGroup").Active = state == FragmentState.Full;
        this.Part(Progress + "CompleteImage").Active = state == FragmentState.Builded;
        SpringChallengeModel.GetFragmentAmount(id, out var held, out var need);
        SetBarPercent(
            this.Part<LocalizeTextLabel>(Progress + "Slider/ProgressText"), this.Part<Slider>(Progress + "Slider"), held, need);
    }

    void OnBtnFragment()
    {
        var id = fragmentId;
        Node.GetAbove<UIWindow>()?.Close();
        GotoBuild(id);
    }

    void OnTapFragment()
    {
        if (!HasArt() || Building is not { } building)
            return;
        Node.GetAbove<UIWindow>()?.Close();
        OpenPreview()?.Show(building);
    }
}
