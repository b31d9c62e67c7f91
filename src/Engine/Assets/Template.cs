/*
 * Declares a type without members, one of the kinds IAssets.Load names.
 */
namespace Dwellory.Engine;

public sealed class Template;
