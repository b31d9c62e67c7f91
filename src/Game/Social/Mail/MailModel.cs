/*
 * Keeps the server's mail list in memory, and the read marks and pending claims in storage.
 * RequestMailList replaces Mails and sends again any stored claim whose mail the server no longer
 * lists. ClaimMail stores a copy of the mail before SendClaim asks the server; on success Grant
 * pays out from that copy, drops the mail and raises the events. An entry in Save.MailClaims is
 * either that copy in Base64, still to be paid, or "", already paid. This difference is what keeps
 * a reward from being lost or given twice.
 */
using System.Text.Json;
using Google.Protobuf;

namespace Dwellory;

/// <summary>The server's mails, what the player has read of mails and gifts, and the claim of a mail's rewards.</summary>
public sealed class MailModel() : ListModel<MailModel>(requestCooldown: 2)
{
    const string MAIL_READ_STATE = "MAIL_READ_STATE";

    public enum MailType { System = 1, Friend }

    public sealed record SystemMail(Mail Mail, int Order);

    /// <summary>
    /// There is one place for all claims: a later ClaimMail replaces the callback of an earlier one
    /// that is still waiting.
    /// </summary>
    Action? claimCallback;

    /// <summary>In the server's order.</summary>
    public OrderedDictionary<string, SystemMail> Mails { get; } = [];

    /// <summary>
    /// Read from the store on first use and kept from then on; SetIsReadStateById changes this copy
    /// and writes it back whole.
    /// </summary>
    Dictionary<string, bool> StateDic => field ??= ReadStates();

    protected override void RequestList() => RequestMailList();

    public void RequestMailList()
    {
        // A call during the cooldown is dropped, not queued. The cooldown begins before the
        // request is sent, so a failed one counts too.
        if (!IsRequestCooldownGood())
            return;
        EnterCooldown();
        Request<SListMail>(new CListMail(), reply =>
        {
            // The list must be rebuilt before the stored claims are checked against it. A claim
            // with a kept mail is sent again only if its id is missing here; the claims are copied
            // with ToList because a claim's answer changes them.
            Mails.Clear();
            foreach (var (order, mail) in reply.Mails.Index())
                Mails[mail.MailId] = new SystemMail(mail, order);
            // The server has taken these claims, but its answer got lost.
            foreach (var (id, mail) in Save.MailClaims.ToList())
                if (mail != "" && !Mails.ContainsKey(id))
                    SendClaim(id, static _ => { });
            Raise(new RefreshSystemMailEvent());
            Raise(new RefreshMailboxVisible());
        });
    }

    /// <summary>
    /// Without the stored key everything counts as unread, whatever StateDic holds.
    /// </summary>
    public bool GetIsReadStateById(string id) => Stage.Store.Has(MAIL_READ_STATE) && StateDic.GetValueOrDefault(id);

    public void SetIsReadStateById(string id, bool value)
    {
        StateDic[id] = value;
        Stage.Store.Set(MAIL_READ_STATE, JsonSerializer.Serialize(StateDic));
        // Told last, so that whoever reads the state in response finds the new value.
        News.Tell();
    }

    /// <summary>The first mail that can still be read and hasn't been.</summary>
    public string? FirstUnread => Mails.Keys.FirstOrDefault(id => !GetIsReadStateById(id) && TimeLeft(id) is not <= 0);

    /// <summary>The mail button shows as long as this is so.</summary>
    public bool HasNewMail => FirstUnread is not null && GameMain.App.StoryMgr.HasFirstBuilding;

    [NotUsed] public bool CheckIsHaveNoReadSystemMails() => HasNewMail;

    /// <summary>Milliseconds until a mail expires; null for one that doesn't, or that is no longer there.</summary>
    public long? TimeLeft(string id) =>
        Mails.GetValueOrDefault(id)?.Mail.Expire is > 0 and var end ? (long)end - Time.UtcMilliseconds : null;

    [NotUsed]
    public bool CheckIsHaveSystemMails()
    {
        Raise(new RefreshMailboxVisible());
        return Mails.Count > 0;
    }

    /// <param name="callback">Runs after a success, while the mail window is open.</param>
    public void ClaimMail(string mailId, Action? callback)
    {
        // Stored before sending, so the rewards can still be paid when the answer is lost or the
        // game restarts. An existing entry is left alone: replacing "" with a fresh copy would
        // allow a second payout.
        if (Mails.TryGetValue(mailId, out var held) && !Save.MailClaims.ContainsKey(mailId))
            Save.MailClaims[mailId] = held.Mail.ToByteString().ToBase64();
        claimCallback = callback;
        WaitingManager.Instance.OpenWindow(30, 2);
        SendClaim(mailId, error =>
        {
            // Runs for success and failure alike, before any message or callback.
            WaitingManager.Instance.CloseWindow();
            if (error == ErrorCode.HomeNoMailError)
                NoticeController.Tell("&key.UI_mail_expired");
            else if (error is not null)
                NoticeController.TellNoNetwork();
            else if (UIManager.Instance.GetOpenWindow<MailController>() is not null)
                claimCallback?.Invoke();
        });
    }

    public string GetSystemMailTitle(SystemMail mail) => InfoOf(mail.Mail).Title;
    public string GetSystemMailMessage(SystemMail mail) => InfoOf(mail.Mail).Message;

    /// <summary>Letters and coupons name a reward by its row in the resource table; -1 when there is none.</summary>
    public int ParseRewardId(int resourceId) => Config.Common.ResourceConfigs.FindIndex(row => row.Id == resourceId);
    public int ParseRewardId(string rewardType) => Config.Common.ResourceConfigs.FindIndex(row => row.Name == rewardType);

    [NotUsed]
    public string ParseRewardNumText(int position, uint amount) => RewardAt(position, amount) switch
    {
        null => "",
        (ConstDefine.RESOURCE_INFINITY_ENERGY_ID, var seconds) => RewardView.TimeText(seconds),
        _ => Utils.FormatNumber(amount),
    };

    /// <summary>The reward at a position of the resource table; null outside of it.</summary>
    public static Proceeds? RewardAt(int position, uint amount) =>
        Config.Common.ResourceConfigs.ElementAtOrDefault(position) is { } row
            ? UserDataMoudule.Useful(new Proceeds(row.Id, (int)Math.Min(amount, int.MaxValue))) : null;

    /// <summary>
    /// A position outside the table, such as -1 for an unknown name, grants nothing. RewardAt caps
    /// the amount first: 3,000,000,000 goes in as 2,147,483,647.
    /// </summary>
    public void AddReward(int position, uint amount, string title)
    {
        if (RewardAt(position, amount) is { } line)
            UserDataMoudule.Instance.Grant([line], new(ItemChangeReason.Mail) { data1 = title }, setsServerItems: true);
    }

    /// <param name="ended">Hears what went wrong, if anything did.</param>
    void SendClaim(string mailId, Action<ErrorCode?> ended) => Request<SClaimMail>(
        new CClaimMail { MailId = mailId },
        reply =>
        {
            // The payout comes before the callback, so the rewards are granted by the time the
            // window lets them fly.
            Grant(reply.MailId);
            ended(null);
        },
        error =>
        {
            // The server knows no such mail, so trying again is pointless and the copy goes. Any
            // other error keeps it for the next list.
            if (error == ErrorCode.HomeNoMailError)
                Save.MailClaims.Remove(mailId);
            ended(error);
        });

    void Grant(string mailId)
    {
        var hasRewards = false;
        if (Save.MailClaims.GetValueOrDefault(mailId) is { Length: > 0 } kept)
        {
            // Emptied before the payout, not removed: a second answer for the same mail then finds
            // nothing to pay, and ClaimMail won't store it anew.
            Save.MailClaims[mailId] = "";
            // The kept copy is used because Mails may not hold the mail any more when a claim is
            // repeated.
            var mail = Mail.Parser.ParseFrom(Convert.FromBase64String(kept));
            hasRewards = mail.Rewards.Count > 0;
            foreach (var reward in mail.Rewards)
                AddReward(ParseRewardId(reward.RewardType), reward.RewardValue, mail.MailInfo?.Title ?? "");
        }
        Mails.Remove(mailId);
        SetIsReadStateById(mailId, true);
        GameNetConnection.Instance.RequestSyncBagData(isForce: hasRewards);
        Raise(new ClaimedSystemMailRewardEvent(mailId));
        Raise(new RefreshMailboxVisible());
    }

    /// <summary>
    /// Tries the current locale, then "en", then the mail's general info, and ends with an empty
    /// one, so callers needn't check for null.
    /// </summary>
    static Mail.Types.MailInfo InfoOf(Mail mail) =>
        mail.LocaleMailInfos.GetValueOrDefault(LocalizationManager.Instance.GetCurrentLocale())
        ?? mail.LocaleMailInfos.GetValueOrDefault("en") ?? mail.MailInfo ?? new();

    static Dictionary<string, bool> ReadStates()
    {
        try
        {
            // The JSON text "null" is read as null and becomes an empty dictionary. Broken JSON is
            // logged and also starts empty, and the next read mark overwrites it.
            return JsonSerializer.Deserialize<Dictionary<string, bool>>(Stage.Store.GetString(MAIL_READ_STATE, "{}")) ?? [];
        }
        catch (JsonException unreadable)
        {
            DebugUtil.LogError(unreadable.Message);
            return [];
        }
    }
}
