using Game.Tests.Storage;

namespace Game.Tests.App;

public sealed class ChangeableConfigTests : SavedGame
{
    readonly ChangeableConfig config = new();

    [Theory]
    [InlineData(false, "sent", "shipped")]
    [InlineData(true, "", "shipped")]
    [InlineData(true, "sent", "sent")]
    public void A_text_from_afar_replaces_the_shipped_one_only_when_there_is_one(bool ready, string sent, string used)
    {
        config.Remote = new Values { IsInitialized = ready, ["task"] = sent };

        Assert.Equal(used, config.AddChangeableConfig("task", "shipped"));
        Assert.Equal(used, config.GetRemoteStringValue("task"));
    }

    [Fact]
    public void The_group_of_a_login_counts_until_the_program_ends()
    {
        config.Remote = new Values { IsInitialized = true, ["group"] = "A" };
        Assert.Equal("A", config.GetGroups());

        config.SetGroupId("B");
        Assert.Equal(("B", true), (config.GetGroups(), config.IsTargetPlayer()));

        config.SetGroupId("");
        Assert.Equal(("B", false), (config.GetGroups(), config.IsTargetPlayer()));
    }

    sealed class Values : Dictionary<string, string>, IRemoteValues
    {
        public bool IsInitialized { get; init; }
        public string GetString(string key) => this.GetValueOrDefault(key, "");
        public bool GetBool(string key) => false;
        public Task<RemoteFetch> Fetch(TimeSpan cacheTime) => Task.FromResult<RemoteFetch>(new RemoteFetch.Done(default));
        public void Activate() { }
    }
}
