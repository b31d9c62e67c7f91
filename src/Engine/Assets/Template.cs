namespace Dwellory.Engine;

public sealed class Template;
public sealed class ClipSet;
