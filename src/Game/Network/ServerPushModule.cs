namespace Dwellory;

public sealed class ServerPushModule : ModuleBase;
