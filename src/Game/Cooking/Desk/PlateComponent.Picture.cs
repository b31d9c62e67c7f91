using System.Numerics;

namespace Dwellory;

/// <summary>How a dish shows on its plate.</summary>
public sealed partial class PlateComponent
{
    static readonly TimeSpan sameMoment = TimeSpan.FromMilliseconds(10);
    static readonly Vector2 squeezed = new(0.9f, 1.1f);
    static readonly Vector2[] bounce = [new(1.1f, 0.9f), new(0.95f, 1.05f), new(1.05f, 0.95f), Vector2.One];

    /// <summary>When the plate last received a food.</summary>
    public DateTime LastHaveFoodTime { get; private set; } = Time.UtcNow;

    public void RefreshPlateFood()
    {
        CurrentLevelObj.Active = true;
        foreach (var child in CurrentLevelObj.Children)
            if (child.Name.Contains("StaticSprites"))
                RefreshStaticSprites(child);
        if (CurrentLevelObj.Find("Scale") is { } scale)
            FoodHelper.Instance.DrawDish(LevelCollection, Dish, scale, static part => part.FoodHungPoint, RefreshStaticSprites);
    }

    /// <summary>Where one part of the dish is drawn.</summary>
    public Node? FindPart(int foodId) => CurrentLevelObj.Find("Scale/" + Tables.GetFoodConfigByFoodId(foodId)?.FoodHungPoint.Split(',')[0]);

    void RefreshStaticSprites(Node root) => FoodHelper.Instance.RefreshStaticSprites(LevelCollection, PlateRegionConfig, root);

    void ShowNewFood()
    {
        DoElastic(CurrentLevelObj.Find("Scale"));
        RefreshPlateFood();
    }

    void ReceiveFrom(Node machineAnchor, Node plateAnchor, int foodId)
    {
        IsFlying = true;
        if (machineAnchor.Children.Count == 0)
        {
            // The whole plate flies in, with the dish on it.
            RefreshPlateFood();
            CurrentLevelObj.Active = false;
        }
        FoodFlight.Deliver(machineAnchor, plateAnchor, CurrentLevelObj, Level, Node.Parent!, () =>
        {
            FoodHelper.Instance.PlayFoodSound(LevelCollection, foodId);
            ShowNewFood();
            IsFlying = false;
        });
    }

    /// <summary>The dish bounces when something lands on it. Two foods in one moment make it swell instead.</summary>
    public void DoElastic(Node? node)
    {
        if (node is null)
            return;
        Tween.KillAll(node);
        node.Scale = squeezed;
        if ((Time.UtcNow - LastHaveFoodTime).Duration() < sameMoment)
            Tween.Sequence(node, Swell(1.1f), Swell(0.9f), Swell(1));
        else
            Tween.Sequence(node, [.. bounce.Select(scale => node.ScaleTo(scale, 0.11f))]);
        LastHaveFoodTime = Time.UtcNow;

        Tween Swell(float scale) => node.ScaleTo(scale, 0.13f).With(Ease.CubicInOut);
    }
}
