namespace Dwellory;

public sealed class FriendTreeModule : ModuleBase;
