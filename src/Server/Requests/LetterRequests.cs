using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Letters and codes from the makers, and what players write and show.</summary>
sealed class LetterRequests(GameTables tables, Goods goods, Pictures pictures, TimeProvider clock)
{
    const int MostComplaints = 100, LongestComplaint = 4000, MostComplaintBytes = 20_000;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CListMail, SListMail>((player, _) => new SListMail { Mails = { LettersFor(player).Select(letter => ToMail(player, letter)) } });
        dispatcher.Answer<CClaimMail, SClaimMail>(ClaimLetter);
        dispatcher.Answer<CClaimCoupon, SClaimCoupon>(ClaimCoupon);
        dispatcher.Answer<CSendUserComplainMessage, SSendUserComplainMessage>(Write);
        dispatcher.Answer<CUploadFile, SUploadFile>(KeepPicture);
        dispatcher.Answer<CListUserComplainMessage, SListUserComplainMessage>((player, _) => new SListUserComplainMessage
        {
            Messages = { player.State.Complaints.Select(UserComplainMessage.Parser.ParseFrom) },
        });
    }

    SUploadFile KeepPicture(Player player, CUploadFile request) => new()
    {
        FileRul = pictures.Add(request.File?.FileData.ToByteArray() ?? []) ?? throw new RequestRefused(ErrorCode.ParameterError, "no picture"),
    };

    IEnumerable<LetterConfig> LettersFor(Player player)
    {
        var age = (clock.Now() - player.State.Since) / 1000;
        return tables.Calendar.Letters.Where(letter => age >= letter.After && age < (long)letter.After + letter.Length && !player.State.Had.Contains(MarkOf(letter.Id)));
    }

    Mail ToMail(Player player, LetterConfig letter)
    {
        var mail = new Mail
        {
            MailId = letter.Id,
            PlayerId = (ulong)player.Id,
            MailType = Mail.Types.MailType.Normal,
            MailInfo = InfoOf(letter, "en"),
            Expire = (ulong)(player.State.Since + (letter.After + (long)letter.Length) * 1000),
            Rewards = { Proceeds.Parse(letter.Reward).Select(line => new Mail.Types.Reward { RewardType = goods.NameOf(line), RewardValue = (uint)line.m_Amount, RewardId = (uint)line.m_ResourceId }) },
        };
        foreach (var locale in LocaleConfigManager.SupportedLocales.Where(locale => TextOf(letter.Title, locale) != KeyOf(letter.Title)))
            mail.LocaleMailInfos[locale] = InfoOf(letter, locale);
        return mail;
    }

    SClaimMail ClaimLetter(Player player, CClaimMail request)
    {
        if (LettersFor(player).FirstOrDefault(letter => letter.Id == request.MailId) is { } letter)
        {
            player.State.Had.Add(MarkOf(letter.Id));
            player.State.Purse.Pay(Proceeds.Parse(letter.Reward));
        }
        // Whoever has not got the answer asks again.
        else if (!player.State.Had.Contains(MarkOf(request.MailId)))
            throw new RequestRefused(ErrorCode.HomeNoMailError, "no such mail");
        return new SClaimMail { MailId = request.MailId };
    }

    SClaimCoupon ClaimCoupon(Player player, CClaimCoupon request)
    {
        var coupon = tables.Calendar.Coupons.Find(row => row.Id == request.CouponId) ?? throw new RequestRefused(ErrorCode.CouponNotExistsError, "no such coupon");
        if (!player.State.Had.Add($"coupon {coupon.Id}"))
            throw new RequestRefused(ErrorCode.CouponAlreadyClaimedError, "already claimed");
        var reward = Proceeds.Parse(coupon.Reward);
        player.State.Purse.Pay(reward);
        return new SClaimCoupon
        {
            Coupon = new Coupon
            {
                CouponId = coupon.Id,
                Title = TextOf(coupon.Title, "en"),
                Message = TextOf(coupon.Desc, "en"),
                Rewards = { reward.Select(line => new Coupon.Types.Reward { RewardType = goods.NameOf(line), RewardValue = (uint)line.m_Amount }) },
            },
        };
    }

    SSendUserComplainMessage Write(Player player, CSendUserComplainMessage request)
    {
        if (request.Message is not { Message.Length: > 0 and <= LongestComplaint } message || message.CalculateSize() > MostComplaintBytes)
            throw new RequestRefused(ErrorCode.ParameterError, "no message, or too long");
        message.PlayerId = (ulong)player.Id;
        message.CreatedAt = (ulong)clock.Now();
        message.MessageType = UserComplainMessage.Types.MessageType.Complain;
        player.State.Complaints = [.. player.State.Complaints.TakeLast(MostComplaints - 1), message.ToByteArray()];
        return new SSendUserComplainMessage();
    }

    Mail.Types.MailInfo InfoOf(LetterConfig letter, string locale) => new() { Title = TextOf(letter.Title, locale), Message = TextOf(letter.Desc, locale) };

    /// <summary>The text in a language; its key when that language has none.</summary>
    string TextOf(string text, string locale) => tables.Locales.GetLocalString(KeyOf(text), locale);

    static string KeyOf(string text) => text.Replace("&key.", "");

    static string MarkOf(string letterId) => $"letter {letterId}";
}
