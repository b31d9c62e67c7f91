/*
 * Declares a sealed class with no members of its own.
 */
namespace Dwellory;

public sealed class BadWordFilterManager;
