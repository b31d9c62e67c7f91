using System.Runtime.CompilerServices;

namespace Dwellory;

/// <summary>What a world guide may do in a window or widget when its step is tapped. The guide table names the handlers.</summary>
public static class GuideHandlers
{
    static readonly ConditionalWeakTable<Component, Dictionary<string, Action<int>>> byOwner = [];

    /// <summary>Lets guides call a method under its own name: <c>this.AllowGuide(OnBtnBuild)</c>.</summary>
    public static void AllowGuide(this Component owner, Action handler, [CallerArgumentExpression(nameof(handler))] string name = "") =>
        owner.AllowGuide(_ => handler(), name);

    /// <summary>The same for a method that takes the number of the guide's step.</summary>
    public static void AllowGuide(
        this Component owner, Action<int> handler, [CallerArgumentExpression(nameof(handler))] string name = "") =>
        byOwner.GetOrCreateValue(owner)[name] = handler;

    /// <summary>The handler of a name, or null when the owner allows none.</summary>
    public static Action<int>? Find(Component owner, string name) =>
        byOwner.TryGetValue(owner, out var handlers) ? handlers.GetValueOrDefault(name) : null;
}
