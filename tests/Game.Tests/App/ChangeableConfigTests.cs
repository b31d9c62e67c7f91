/*
 * Checks how ChangeableConfig chooses between remote values, shipped texts and the group set at
 * login. Each test puts its own RemoteValues into a fresh config.
 */
using Game.Tests.Storage;

namespace Game.Tests.App;

public sealed class ChangeableConfigTests : SavedGame
{
    readonly ChangeableConfig config = new();

    /// <summary>
    /// Remote values must be both initialized and non-empty to win; otherwise the shipped text is
    /// also what later reads return.
    /// </summary>
    [Theory]
    [InlineData(false, "sent", "shipped")]
    [InlineData(true, "", "shipped")]
    [InlineData(true, "sent", "sent")]
    public void A_text_from_afar_replaces_the_shipped_one_only_when_there_is_one(bool ready, string sent, string used)
    {
        config.Remote = new RemoteValues { IsInitialized = ready, ["task"] = sent };

        Assert.Equal(used, config.AddChangeableConfig("task", "shipped"));
        Assert.Equal(used, config.GetRemoteStringValue("task"));
    }

    [Fact]
    public void The_group_of_a_login_counts_until_the_program_ends()
    {
        config.Remote = new RemoteValues { IsInitialized = true, ["group"] = "A" };
        Assert.Equal("A", config.GetGroups());

        config.SetGroupId("B");
        Assert.Equal(("B", true), (config.GetGroups(), config.IsTargetPlayer()));

        // An empty id ends being a target player, but the group stays B and doesn't fall back to
        // the remote A.
        config.SetGroupId("");
        Assert.Equal(("B", false), (config.GetGroups(), config.IsTargetPlayer()));
    }
}
