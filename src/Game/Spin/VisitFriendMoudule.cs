namespace Dwellory;

public sealed class VisitFriendMoudule : ModuleBase;
