namespace Dwellory;

public sealed class SpinModule : ModuleBase;
