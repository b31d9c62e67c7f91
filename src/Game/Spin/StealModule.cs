namespace Dwellory;

public sealed class StealModule : ModuleBase;
