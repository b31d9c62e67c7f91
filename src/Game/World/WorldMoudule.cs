namespace Dwellory;

public sealed class WorldMoudule : ModuleBase;
