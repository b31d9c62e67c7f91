/*
 * Shows in a pooled bubble what a chosen building costs, that it needs no payment, or how far its
 * fragments or its download have come. Open fetches the bubble and calls ShowInformation, which
 * either follows a download or goes to ShowPayment; both end in ShowState, which switches the
 * template's groups. The building field ties this together: it is set while the bubble is in use
 * and null once Remove has given it back, and the listeners, which stay for the component's life,
 * depend on that.
 */
using System.Globalization;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>The bubble over the chosen card: the building's name and what it costs, or how far its pictures have come.</summary>
public sealed class UIWorldMainDialogInformationController : Component
{
    /// <summary>The numbers of the template's groups.</summary>
    enum State { Price = 1, Description, Owned, Progress }

    DecorationBuilding? building;
    /// <summary>
    /// The first is settled once per showing. The second keeps ShowPayment from painting over the
    /// download's progress, and only the next ShowInformation sets it anew.
    /// </summary>
    bool isPaidByVideo, isFetching;

    /// <summary>Hangs the bubble over the card of a building.</summary>
    public static void Open(Node card, DecorationBuilding building) =>
        GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UIWorld/UIWorldMainDialogInformation", card)
            ?.GetOrAdd<UIWorldMainDialogInformationController>().ShowInformation(building, finishDownload: false);

    protected override void OnCreated()
    {
        this.Follow(ShowPayment);
        this.Listen<RemoveBuildingInfoEvent>(_ => Remove());
        this.Listen<ChooseBuildingEvent>(chosen =>
        {
            // Choosing the same building again keeps the bubble. With no building the ids differ
            // too, but Remove then returns at once.
            if (chosen.m_BuildingId != building?.Id)
                Remove();
        });
    }

    /// <summary>Goes back to its pool.</summary>
    public void Remove()
    {
        // Several events can ask for removal; without this check the node would go back to the
        // pool twice.
        if (building is null)
            return;
        building = null;
        SceneObjectPoolManager.Return(Node);
    }

    /// <param name="finishDownload">Takes the building's pictures to be there.</param>
    public void ShowInformation(DecorationBuilding building, bool finishDownload)
    {
        (this.building, isPaidByVideo) = (building, BuildingChoice.VideoDiscount(building) > 0);
        isFetching = !finishDownload && !building.HasArt;
        if (isFetching)
            Run(() => FollowDownload(building));
        else
            ShowPayment();
    }

    void ShowPayment()
    {
        // Follow can call this while the bubble lies in its pool or shows a download; neither may
        // be changed.
        if (building is null || isFetching)
            return;
        var row = building.Config;
        var held = UserDataMoudule.Instance.GetResourceAmount(row.OpenResource);
        // The order matters: a building that is unlocked or not for sale shows its name alone,
        // whatever its resource. Coins lead to a price, and any other resource to a bar: 3 held of
        // 10 gives "3/10" and 0.3. The cast to float keeps that division from ending at 0.
        if (building.IsUnlock || !building.IsSold)
            ShowState(State.Owned, row.Name);
        else if (row.OpenResource is RESOURCE_BUILDING_COIN_ID or RESOURCE_FRIEND_COIN_ID)
            ShowPrice(row, held, isPaidByVideo);
        else
            ShowProgress(row.Name, $"{held}/{row.Price}", held / (float)row.Price);
    }

    void ShowPrice(DecorationBuildingConfig row, int held, bool byVideo)
    {
        var board = ShowState(State.Price, row.Name);
        var (price, video) = (board.Part("InformationState1/BgImage"), board.Part("InformationState1/BgImageAd"));
        (price.Active, video.Active) = (!byVideo, byVideo);
        video.Part<LocalizeTextLabel>("BuildNameText").SetText(held);
        price.Part<Image>("CurrencyImage").Sprite = Icons.OfResource(row.OpenResource);
        // The same price stands in two labels, of which exactly one shows. Holding just the price
        // is enough: 50 held for a price of 50 shows the first.
        ShowAmount("BuildNameText", held >= row.Price);
        ShowAmount("BuildNameNotEnoughText", held < row.Price);

        void ShowAmount(string label, bool shows)
        {
            price.Part(label).Active = shows;
            price.Part<LocalizeTextLabel>(label).SetText(row.Price);
        }
    }

    /// <summary>Waits at 0 % until the confirm button has started the download. When that has ended, the player chooses anew.</summary>
    async Task FollowDownload(DecorationBuilding lacking)
    {
        var hasRun = false;
        while (!lacking.HasArt)
        {
            // Looked up on each frame, because there may be no task until the download is started.
            var task = GameMain.App.DecorationMgr.FindAreaGroupTask(lacking.BuildingPoint.Area.Id);
            var runs = task?.Status == AssetManager.GroupTaskStatus.Downloading;
            // Ends the wait when a running download stops, whether or not the pictures have come.
            // Before the first run hasRun is false, so the loop goes on at "0.0%".
            if (hasRun && !runs)
                break;
            hasRun = runs;
            var share = runs ? task!.DownloadProgress : 0;
            // Invariant culture keeps the point in all languages: a share of 0.5 becomes "50.0%".
            var percent = (share * 100).ToString("#0.0", CultureInfo.InvariantCulture);
            ShowProgress("&key.UI_activity_building_download_tips", percent + "%", share);
            await Wait.Frame;
        }
        // Reached from both ends of the loop. The bubble does not turn to the price by itself,
        // since isFetching is still true.
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
    }

    void ShowProgress(string term, string text, float share)
    {
        var bar = ShowState(State.Progress, term).Part<Slider>("VisitScheduleGroup/Slider");
        bar.Value = share;
        bar.Part<LocalizeTextLabel>("ScheduleText").SetText(text);
    }

    /// <summary>Shows one group under a name and gives back its board.</summary>
    Node ShowState(State shown, string term)
    {
        // Switches the other groups off as well, because a bubble from the pool may still show the
        // one for its last building.
        foreach (var state in Enum.GetValues<State>())
            this.Part($"DialogInformationState{(int)state}").Active = state == shown;
        // The number of the state is part of the node's name: Progress leads to
        // DialogInformationState4/DialogBg. Renumbering the enum would break these paths.
        var board = this.Part($"DialogInformationState{(int)shown}/DialogBg");
        board.Part<LocalizeTextLabel>("BuildNameText").SetTerm(term);
        return board;
    }
}
