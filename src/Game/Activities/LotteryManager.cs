/*
 * Declares an empty sealed class, without members, state or behaviour.
 */
namespace Dwellory;

public sealed class LotteryManager;
