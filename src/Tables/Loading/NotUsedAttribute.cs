namespace Dwellory.Tables;

/// <summary>
/// Belongs to the system's interfaces, but the game itself does not use it. A test finds what bears this mark wrongly, and what
/// lacks it.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NotUsedAttribute : Attribute;
