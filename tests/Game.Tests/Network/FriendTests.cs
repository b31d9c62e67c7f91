/*
 * Checks how FacebookManager turns a social network's answer into a list of friends, and when the
 * player has to sign in or give permission again. The nested SocialNetwork is put in the manager's
 * place for the network and calls back at once with the Answer a test has set. The constructor
 * also subscribes to three events. Their names and the number of friends go into one list, heard,
 * so the tests compare both what happened and in which order.
 */
using Game.Tests.Storage;

namespace Game.Tests.Network;

public sealed class FriendTests : SavedGame
{
    const string Two = """{"data":[{"id":"2","name":"Mei","picture":{"data":{"url":"mei.png","width":50,"height":40}}},{"id":"1","name":"Oskar"}]}""";

    readonly SocialNetwork network = new();
    readonly List<string> heard = [];

    public FriendTests()
    {
        FacebookManager.Instance.Network = network;
        Common.FacebookId = "7";
        Hear<ReauthFacebookAccessTokenComfirmEvent>("sign in again");
        Hear<ReauthFacebookDataAccessSuccessEvent>("may read");
        Hear<ReauthFacebookDataAccessFailureEvent>("may not read");
    }

    void Hear<T>(string name) where T : Subject<T>, new() => EventManager.Instance.Subscribe<T>(_ => heard.Add(name));

    [Fact]
    public void Friends_come_in_the_networks_order_with_their_pictures()
    {
        network.Answer = new(Two);
        List<FacebookManager.FacebookFriendInfoModel> friends = [];

        FacebookManager.Instance.GetFBFriendInGame(friends.AddRange);
        // The network answers at once, but the manager gets some game time before the list is
        // read.
        Play(0.3);

        // The model takes height before width: the answer's width 50 and height 40 arrive as 40,
        // 50. The second friend has no picture and keeps the defaults.
        Assert.Equal([new("2", "Mei", "mei.png", 40, 50), new("1", "Oskar")], friends);
    }

    /// <summary>
    /// Code 190 alone just empties the list. With subcode 460 the request to sign in follows, after
    /// the friends callback has run with nothing.
    /// </summary>
    [Theory]
    [InlineData("{}", null, "0 friends")]
    [InlineData("<html>", null, "0 friends")]
    [InlineData("<html>", "404", "0 friends")]
    [InlineData("""{"error":{"type":"OAuthException","code":190}}""", "400", "0 friends")]
    [InlineData("""{"error":{"type":"OAuthException","code":190,"error_subcode":460}}""", "400", "0 friends, sign in again")]
    public void A_refused_question_gives_no_friends_and_a_changed_password_a_new_sign_in(string answer, string? error, string expected)
    {
        network.Answer = new(answer, error);

        Assert.Equal(expected, Ask());
    }

    /// <summary>
    /// Without an active token the friends callback does not run, so no count appears in the first
    /// row. With expired access the renewal is reported first and the list follows, empty if the
    /// player refuses.
    /// </summary>
    [Theory]
    [InlineData(false, false, false, "sign in again")]
    [InlineData(true, true, false, "may not read, 0 friends")]
    [InlineData(true, true, true, "may read, 2 friends")]
    public void The_player_is_asked_again_when_their_permission_has_run_out(bool isSignedIn, bool isExpired, bool agrees, string expected)
    {
        (network.Answer, network.IsTokenActive, network.IsDataAccessExpired, network.Agrees) = (new(Two), isSignedIn, isExpired, agrees);

        Assert.Equal(expected, Ask());
    }

    [Fact]
    public void Who_is_not_connected_has_no_friends_there()
    {
        // An answer with two friends lies ready, so a count of 0 shows that it was not used.
        network.Answer = new(Two);
        Common.FacebookId = "";

        Assert.Equal("0 friends", Ask());
    }

    /// <summary>
    /// Returns what has been heard so far in order, events included. If the callback never runs,
    /// the text holds no count.
    /// </summary>
    string Ask()
    {
        FacebookManager.Instance.GetFBFriendInGame(friends => heard.Add($"{friends.Count} friends"));
        Play(0.3);
        return string.Join(", ", heard);
    }

    sealed class SocialNetwork : ISocialNetwork
    {
        public GraphResult Answer = new("");
        public bool Agrees;

        public bool IsTokenActive { get; set; } = true;
        public bool IsDataAccessExpired { get; set; }

        /// <summary>
        /// Refusing leaves the access expired, agreeing clears it. done is called in both cases and
        /// carries no result, so the caller has to read IsDataAccessExpired afterwards.
        /// </summary>
        public void RenewDataAccess(Action done)
        {
            IsDataAccessExpired = !Agrees;
            done();
        }

        /// <summary>
        /// Path and form are ignored, so whatever is asked gets the same answer, before this call
        /// returns.
        /// </summary>
        public void Ask(string path, IReadOnlyDictionary<string, string>? form, Action<GraphResult> answer) => answer(Answer);

        public void Invite(string message) { }
        public void ShareLink(Uri link, string title, string description, Uri? picture) { }
        public bool SendLink(string link, string picture, string pageId, string title, string subtitle, string button) => true;
    }
}
