namespace Dwellory;

public sealed class WorldGuideBIManager;
