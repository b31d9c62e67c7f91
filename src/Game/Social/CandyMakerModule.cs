namespace Dwellory;

public sealed class CandyMakerModule : ModuleBase;
