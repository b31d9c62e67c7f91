/*
 * Works out each player's mailbox from the calendar and the time since they began, instead of
 * storing letters. The state only keeps marks in Had for what was claimed, and the invitations
 * that thank-you letters are made from. LettersFor alone decides which letters are open, for the
 * list and for claiming alike. Coupons are claimed by their own id, with their marks in the same
 * set. Announcements depend on the season and not on the player.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Letters, coupons and announcements: those of the calendar, and the letters of neighbours who were invited.</summary>
sealed class LetterRequests(GameTables tables, Goods goods, Pages pages, TimeProvider clock, int? calendarDay)
{
    /// <summary>
    /// Ten minutes, and 14 * 86,400 = 1,209,600 seconds, in the same unit as the calendar's After
    /// and Length.
    /// </summary>
    const int ThanksAfter = 600, ThanksLength = 14 * (int)TimeSpan.SecondsPerDay; // seconds

    /// <summary>
    /// Worked out once, when the object is made, so each later call places the seasons by the same
    /// shift.
    /// </summary>
    readonly int daysAhead = Season.DaysAhead(clock.Now(), calendarDay);

    /// <param name="Sender">Stands for "%s" in the texts.</param>
    sealed record Letter(LetterConfig Row, string Sender = "");

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CListMail, SListMail>((player, _) =>
            new() { Mails = { LettersFor(player).Select(letter => ToMail(player, letter)) } });
        dispatcher.Answer<CClaimMail, SClaimMail>(ClaimLetter);
        dispatcher.Answer<CClaimCoupon, SClaimCoupon>(ClaimCoupon);
        dispatcher.Answer<CListAnnouncements, SListAnnouncements>(_ => new() { Announcement = { Announcements() } });
    }

    /// <summary>
    /// The letters open to the player at this moment, from the calendar and from invitations.
    /// Claimed ones are left out, and so are those meant for players who have not connected, once
    /// they have.
    /// </summary>
    IEnumerable<Letter> LettersFor(Player player)
    {
        var state = player.State;
        var (now, age) = (clock.Now(), AgeOf(state));
        // A letter is open from After up to, but not including, After + Length: with 600 and 1000,
        // at ages 600 to 1599. The sum is made in long because two large int values could
        // overflow.
        return tables.Calendar.Letters.Select(row => new Letter(row)).Concat(state.Invitations.Select(Thanks)).Where(letter =>
            age >= letter.Row.After
                && age < (long)letter.Row.After + letter.Row.Length && !state.Had.Contains(MarkOf(letter.Row.Id))
                && !(letter.Row.Unless == Situation.Connected && state.SocialId != ""));

        // After counts from the player's first moment, so the invitation's time is turned into the
        // age they had then. At age 5000, an invitation 2,000,000 ms old gives 5000 - 2000 + 600 =
        // 3600. The id and the neighbour's name both hang on the index, so invitations may only be
        // added at the end: removing one would shift the marks and names of those after it.
        Letter Thanks(Countdown time, int index) => new(
            new LetterConfig
            {
                Id = $"invited{index}",
                After = (int)(age - time.Since(now) / 1000) + ThanksAfter,
                Length = ThanksLength,
                Title = "&key.letter_invited_title",
                Desc = "&key.letter_invited_desc",
                Reward = $"{ConstDefine.RESOURCE_SPIN_ENERGY_ID},{tables.Common.GlobalConfig.InviteRewardSpinEnergy}",
            },
            Robots.NameOf(Robots.Ids[Friends.AtFirst + index]));
    }

    /// <summary>How long the player has been here, in seconds.</summary>
    long AgeOf(PlayerState state) => state.Since.Since(clock.Now()) / 1000;

    Mail ToMail(Player player, Letter letter)
    {
        var row = letter.Row;
        var mail = new Mail
        {
            MailId = row.Id,
            PlayerId = (ulong)player.Id,
            // One without a reward is an announcement: those alone leave the mailbox once they are read.
            MailType = row.Reward == "" ? Mail.Types.MailType.Announcement : Mail.Types.MailType.Normal,
            MailInfo = InfoOf("en"),
            ImgUrl = pages.PictureOf(row.Picture),
            Expire = (ulong)(player.State.Since.BeganAt(clock.Now()) + (row.After + (long)row.Length) * 1000),
        };
        // ClaimLetter pays from the same text, so what is shown is what is paid.
        foreach (var line in Proceeds.Parse(row.Reward))
            mail.Rewards.Add(new Mail.Types.Reward
            {
                RewardType = goods.NameOf(line),
                RewardValue = (uint)line.m_Amount,
                RewardId = (uint)line.m_ResourceId,
            });
        // The title alone decides which languages are listed, so a row's Desc must be translated
        // wherever its Title is, or its key is shown.
        foreach (var locale in LocalesOf(row.Title))
            mail.LocaleMailInfos[locale] = InfoOf(locale);
        return mail;

        // A letter loses its link once the coupon is claimed, though the letter itself may still
        // be open.
        Mail.Types.MailInfo InfoOf(string locale) => new()
        {
            Title = TextOf(row.Title, locale).Replace("%s", letter.Sender),
            Message = TextOf(row.Desc, locale).Replace("%s", letter.Sender)
                + (player.State.Had.Contains(MarkOfCoupon(row.Coupon)) ? "" : LinkTo(row.Coupon, locale)),
        };
    }

    string LinkTo(string coupon, string locale) =>
        coupon == "" ? "" : $"\n<a href=dwellory://open?route=coupon&couponId={coupon}>{TextOf("&key.letter_coupon_link", locale)}</a>";

    SClaimMail ClaimLetter(Player player, CClaimMail request)
    {
        // Looking among the open letters, not in the calendar, keeps early, expired and claimed
        // ones from being paid.
        if (LettersFor(player).FirstOrDefault(letter => letter.Row.Id == request.MailId) is { Row: var row })
        {
            // With this mark the letter is no longer open, so a repeated claim gets the same reply
            // but no second payment.
            player.State.Had.Add(MarkOf(row.Id));
            player.State.Purse.Pay(Proceeds.Parse(row.Reward));
        }
        // Whoever has not got the answer asks again.
        else if (!player.State.Had.Contains(MarkOf(request.MailId)))
            throw new RequestRefused(ErrorCode.HomeNoMailError, "no such mail");
        return new SClaimMail { MailId = request.MailId };
    }

    /// <summary>
    /// A claimed coupon is recognised before its end is checked, so a repeated request gets the
    /// coupon back even after it has expired.
    /// </summary>
    SClaimCoupon ClaimCoupon(Player player, CClaimCoupon request)
    {
        var row = tables.Calendar.Coupons.Find(row => row.Id == request.CouponId)
            ?? throw new RequestRefused(ErrorCode.CouponNotExistsError, "no such coupon");
        var reward = Proceeds.Parse(row.Reward);
        var reply = new SClaimCoupon
        {
            Coupon = new Coupon
            {
                CouponId = row.Id,
                Title = TextOf(row.Title, "en"),
                Message = TextOf(row.Desc, "en"),
                Rewards = { reward.Select(line =>
                    new Coupon.Types.Reward { RewardType = goods.NameOf(line), RewardValue = (uint)line.m_Amount }) },
            },
        };
        // The refusal carries the coupon, for a game that has not got the first answer.
        if (!player.State.Had.Add(MarkOfCoupon(row.Id)))
            throw new RequestRefused(ErrorCode.CouponAlreadyClaimedError, "already claimed", reply);
        // Until is in seconds since the player began, and 0 means no end. The mark is already set
        // here, so an expired coupon stays unclaimed only because a refusal undoes the player's
        // changes.
        if (row.Until > 0 && AgeOf(player.State) >= row.Until)
            throw new RequestRefused(ErrorCode.CouponExpireError, "expired");
        player.State.Purse.Pay(reward);
        return reply;
    }

    /// <summary>
    /// A row shows from its season's start up to, but not including, its end. One without an event
    /// is for everybody; one whose event is known carries that event's type as its condition.
    /// </summary>
    IEnumerable<Announcement> Announcements() =>
        from row in tables.Calendar.Announcements
        let season = Season.At(clock.Now(), row, daysAhead)
        where (long)season.Start <= clock.Now() && clock.Now() < (long)season.End
        select new Announcement
        {
            // The round is part of the id, so a row that comes back in a later round counts as
            // another announcement.
            AnnouncementId = $"{row.Id}{season.Round}",
            StartTime = season.Start,
            EndTime = season.End,
            CdSeconds = (ulong)row.Pause,
            IsAll = row.Event == "",
            PlayerCondition = tables.Calendar.Events.Find(known => known.Id == row.Event) is { } promised
                ? $$"""{"event":"{{promised.Type}}"}"""
                : "",
            ImgUrl = pages.PictureOf(row.Picture),
            MsgType = (Announcement.Types.MsgType)row.Type,
            MsgText = TextOf(row.Desc, "en"),
            LocaleMsgInfos = { LocalesOf(row.Desc).ToDictionary(locale => locale, locale => TextOf(row.Desc, locale)) },
        };

    /// <summary>
    /// TextOf gives back the key when a language has no text, so a result that differs from the key
    /// means there is one.
    /// </summary>
    IEnumerable<string> LocalesOf(string text) =>
        LocaleConfigManager.SupportedLocales.Where(locale => TextOf(text, locale) != LocaleConfigManager.KeyOf(text));

    /// <summary>The text in a language; its key when that language has none.</summary>
    string TextOf(string text, string locale) => tables.Locales.GetLocalString(LocaleConfigManager.KeyOf(text), locale);

    /// <summary>
    /// The prefixes keep a letter and a coupon of the same id apart in Had. Marks stay in the
    /// player's state, so changing their wording would open claimed rewards again.
    /// </summary>
    static string MarkOf(string letterId) => $"letter {letterId}";
    static string MarkOfCoupon(string couponId) => $"coupon {couponId}";
}
