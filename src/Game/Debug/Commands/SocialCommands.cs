/*
 * Calls the share functions with fixed sample names and opens the friends and rename windows, so
 * that these can be looked at without a real steal or visit. The commands share no state and read
 * no input.
 */
namespace Dwellory;

static class SocialCommands
{
    public static Comand ShareSteal => new("Share a steal", Needs.World, Closes: true,
        _ => ShareModel.Instance.StealShare(9998, "TestName", isDefended: true));

    public static Comand ShareVisit => new("Share a visit", Needs.World, Closes: true,
        _ => ShareModel.Instance.VisitShare("Test Name", []));

    public static Comand OpenFriends => new("Open the friends window", Needs.World, Closes: true,
        _ => UIManager.Instance.OpenWindow<InviteBackgroundController>());

    public static Comand Rename => new("Open the rename window", Needs.World, Closes: true,
        _ => UIManager.Instance.OpenWindow<UiRenameController>());
}
