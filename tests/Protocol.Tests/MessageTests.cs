/*
 * Holds the protobuf messages to their wire format in two ways. Wire gives known bytes for chosen
 * messages, which are checked in both directions; Filled and Value build one well-filled message
 * for each registered type by reflection, which must come through writing and reading unchanged.
 * The lookup of types and payloads by name through MessageTypes is tested as well.
 */
using System.Collections;
using System.Reflection;
using Google.Protobuf;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Protocol.Tests;

public class MessageTests
{
    /// <summary>Bytes that a peer was seen to send or expects, and the message they stand for.</summary>
    public static TheoryData<string, IMessage> Wire => new()
    {
        { "", new CHeartBeat() },
        { "42 00", new SLogin { Config = new ClientConfig() } },
        { "0A 02 69 64 80 01 03", new CLogin { DeviceId = "id", Platform = Platform.Google } },
        { "10 05", new CGetProfile { OldVersion = 5 } },
        { "12 02 10 09", new SUpdateProfile { Profile = new Profile { Version = 9 } } },
        { "8A 01 01 41", new SBindApple { AppleAccountId = "A" } },
        { "42 00", new SGetConfig { Config = new ClientConfig() } },
        { "08 AC 02", new Bag { SpinEnergy = 300 } },
        {
            "08 03 12 09 08 05 12 05 08 E9 07 10 01",
            new CPrepareSpin
            {
                AreaId = 3,
                UnlockCondition = new UnlockCondition { HomeLevel = 5, BuildingNodes = { new NodeStatus { NodeId = 1001, NodeUnlock = true } } },
            }
        },
        { "12 03 01 02 03", new Reel { Bets = { 1, 2, 3 } } },
        { "08 07 12 02 28 02 20 01", new SSpin { ReelOffset = 7, Bag = new Bag { Defense = 2 }, IsDefenseExceed = true } },
        { "08 07 10 05 18 01 22 01 61", new CSpinEnergyLevelAdd { LevelId = 7, Count = 5, IsAd = true, ActivityId = "a" } },
        { "10 9C FF FF FF FF FF FF FF FF 01", new CDwelloryDebug { DebugValue = -100 } },
        { "08 88 27 12 00", new SUnlockFriendTree { RemainTime = 5000, Bag = new Bag() } },
        { "0A 00 10 88 27", new SFriendTreeUpgrade { RemainTime = 5000, Bag = new Bag() } },
        { "1A 03 07 AC 02", new CSteal { BetPlayerIds = { 7, 300 } } },
        { "18 05", new SGetTopPlayer { PlayerId = 5 } },
        { "38 01", new SGetVisitLayout { TreeUnlocked = true } },
        { "08 01 12 03 61 62 63", new CClaimPayBonus { Type = PayBonusType.ShopActivity, EventId = "abc" } },
        { "0A 01 61 0A 01 62 12 00", new CSendGifts { TargetFacebookIds = { "a", "b" }, GiftInfo = new GiftInfo() } },
        { "0A 02 67 31 30 02 40 01", new Gift { GiftId = "g1", GiftStatus = GiftStatus.Asked, IsToday = true } },
        { "42 09 0A 02 65 6E 12 03 0A 01 74", new Mail { LocaleMailInfos = { ["en"] = new Mail.Types.MailInfo { Title = "t" } } } },
        { "0A 01 77 18 14 20 01", new CListLeaderboard { LeaderboardId = "w", Count = 20, Desc = true } },
        { "4A 01 75", new BundleResActivity { ImgUrl = "u" } },
        { "82 04 00", new Request { CHeartBeat = new CHeartBeat() } },
        { "08 10", new Response { Errno = ErrorCode.TokenExpireError } },
        {
            "6A 02 08 01",
            new BiEventCommon
            {
                CommonGameEvent = new() { CommonGameEventType = BiEventCommon.Types.CommonGameEventType.LoginStart },
            }
        },
        { "82 01 00", new BiEventQZR { Home = new BiEventQZR.Types.Home() } },
    };

    /// <summary>
    /// Equal bytes pin the field numbers, their types and the order of writing, which a mere round
    /// trip would not notice. An example is the 300 of Bag: its low seven bits, 44, are written
    /// first with the continuation bit as AC, then 02, and 2 * 128 + 44 = 300.
    /// </summary>
    [Theory, MemberData(nameof(Wire))]
    public void Messages_stand_on_the_wire_as_peers_know_them(string hex, IMessage message)
    {
        // The spaces are only there for reading; FromHexString would throw on them.
        var bytes = Convert.FromHexString(hex.Replace(" ", ""));

        Assert.Equal(bytes, message.ToByteArray());
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(bytes));
    }

    [Fact]
    public void Every_message_survives_the_wire_whole_and_never_shows_what_it_holds()
    {
        // Pins the number of registered types, so adding or removing a message means changing it
        // here too.
        Assert.Equal(195, MessageTypes.Names.Count());
        foreach (var parser in MessageTypes.Names.Select(name => MessageTypes.Find(name)!))
        {
            // Parsing no bytes gives an empty message, used here only to learn the class behind
            // the parser.
            var message = Filled(parser.ParseFrom([]).GetType());

            Assert.Equal(message, parser.ParseFrom(message.ToByteArray()));
            // The text is the same for each type, so a message written to a log gives away none of
            // its fields.
            Assert.Equal("pb::JsonFormatter.ToDiagnosticString not supported on Native Platform", message.ToString());
        }
    }

    [Fact]
    public void Payloads_are_chosen_by_the_name_of_their_class()
    {
        var level = new BiEventQZR.Types.LevelInfo { LevelId = 3 };
        var envelope = new BiEventQZR();

        MessageTypes.Set(envelope, level.GetType().Name, level);

        Assert.Equal(BiEventQZR.PayloadOneofCase.LevelInfo, envelope.PayloadCase);
        // The payload is handed over as the same object, not as a copy.
        Assert.Same(level, MessageTypes.Get(envelope, "LevelInfo"));
        // Reading a name that the message lacks gives null, while writing to one throws.
        Assert.Null(MessageTypes.Get(level, "GameEvent"));
        Assert.Throws<ArgumentException>(() => MessageTypes.Set(envelope, "Nothing", level));
    }

    /// <summary>A message in which no property holds its default.</summary>
    static IMessage Filled(Type type)
    {
        var message = (IMessage)Activator.CreateInstance(type)!;
        // Instance leaves out the static Parser and Descriptor. The members of a oneof share one
        // slot, so setting them in turn leaves just the one set last; the others are tested only
        // as far as their own types are registered.
        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            // Generated maps and lists have no setter and are filled in place with one entry. Maps
            // need string keys, because "key" is added to each of them.
            if (property.CanWrite)
                property.SetValue(message, Value(property.PropertyType));
            else if (property.GetValue(message) is IDictionary map)
                map.Add("key", Value(property.PropertyType.GenericTypeArguments[1]));
            else if (property.GetValue(message) is IList list)
                list.Add(Value(property.PropertyType.GenericTypeArguments[0]));
        }
        return message;
    }

    /// <summary>
    /// Calls Filled for nested messages, so a message type that contains itself through a field
    /// would never come to an end. Enums are handled before the last line, since Convert.ChangeType
    /// cannot turn 7 into one; the remaining types must be numbers.
    /// </summary>
    static object? Value(Type type) =>
        type == typeof(string) ? "text"
        : type == typeof(ByteString) ? ByteString.CopyFromUtf8("bytes")
        : type == typeof(bool) ? true
        : type.IsEnum ? Enum.ToObject(type, 1)
        : type.IsAssignableTo(typeof(IMessage)) ? Filled(type)
        : Convert.ChangeType(7, type);
}
