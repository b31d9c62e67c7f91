/*
 * Looks up to five times after each enabling whether the restaurant event is open or paying its
 * rewards, and then creates one button under its own node.
 */
namespace Dwellory;

/// <summary>Holds the restaurant event's button beside the wheel. The event may be announced late, so it asks again.</summary>
public sealed class PluginButtonController : Component
{
    const string ButtonTemplate = "UI/UIActivityRestaurant/UIActivityRestaurantButton";
    const int MostChecks = 5;

    UIActivityRestaurantButtonController? button;

    protected override void OnEnabled() => Run(ReloadFromData);

    public void Clear()
    {
        Node.DestroyChildren();
        button = null;
    }

    async Task ReloadFromData()
    {
        var restaurant = ActivityRestaurantModel.Instance;
        for (var retry = 0; retry < MostChecks; retry++)
        {
            await Wait.EndOfFrame;
            // A failed load leaves the field null, so the next round tries again.
            if (restaurant.IsActivityOpened() || restaurant.IsActivityInReward())
                button ??= ResourcesManager.Instance.LoadResource<Template>(ButtonTemplate)?.Create(Node)
                    .Add<UIActivityRestaurantButtonController>();
            if (button is not null)
                return;
            // The waits grow as 1, 3, 5, 7 seconds, which puts the checks at about 0, 1, 4, 9 and
            // 16 seconds.
            await Wait.Seconds(2 * retry + 1);
        }
    }
}
