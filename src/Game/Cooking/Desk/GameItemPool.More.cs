/*
 * Adds hidden copies to shelves that the loading code has already set up. The count comes on top
 * of what is there: Happy starts with 4, so asking for 3 leaves 7. Without a shelf of that kind or
 * name, nothing is made and nothing is reported.
 */
namespace Dwellory;

/// <summary>Makes more copies of a kind ahead than a level begins with.</summary>
public sealed partial class GameItemPool
{
    [NotUsed] public void PreloadSmallFood(int count) => Preload(GamePrefabEnum.SmallFood, count);
    [NotUsed] public void PreloadBigFood(int count) => Preload(GamePrefabEnum.BigFood, count);
    [NotUsed] public void PreloadHappy(int count) => Preload(GamePrefabEnum.Happy, count);
    [NotUsed] public void PreloadInstantCook(int count) => Preload(GamePrefabEnum.InstantCook, count);
    [NotUsed] public void PreloadCombo3(int count) => Preload(GamePrefabEnum.Combo3, count);
    [NotUsed] public void PreloadCombo4(int count) => Preload(GamePrefabEnum.Combo4, count);
    [NotUsed] public void PreloadCombo5(int count) => Preload(GamePrefabEnum.Combo5, count);
    /// <summary>
    /// Payments and coins get new shelves in PreloadGameAsync, so copies added before it don't
    /// carry over to the next level.
    /// </summary>
    [NotUsed] public void PreloadPay(int count) => Preload(GamePrefabEnum.Pay, count);
    [NotUsed] public void PreloadFlyCoin(int count) => Preload(GamePrefabEnum.FlyCoin, count);
    [NotUsed] public void PreloadFlyDish(int count) => Preload(GamePrefabEnum.FlyDish, count);
    [NotUsed] public void PreloadFlyPraise(int count) => Preload(GamePrefabEnum.FlyPraise, count);

    /// <summary>
    /// The name is a food's OrderPrefab, the key under which Fill stored the shelf.
    /// </summary>
    [NotUsed] public void PreloadFlyFoodClone(string templateName, int count) => foodShelves.GetValueOrDefault(templateName)?.Make(count);
    [NotUsed] public void PreloadAvatarClone(string avatarName, int count) => avatarShelves.GetValueOrDefault(avatarName)?.Make(count);

    [NotUsed]
    public void PreloadFlyFoodCloneAsync(string templateName, int count, Action? done) =>
        Later(() => PreloadFlyFoodClone(templateName, count), done);
    [NotUsed]
    public void PreloadAvatarCloneAsync(string avatarName, int count, Action? done) =>
        Later(() => PreloadAvatarClone(avatarName, count), done);

    void Preload(GamePrefabEnum kind, int count) => effectShelves.GetValueOrDefault(kind)?.Make(count);

    // A level's templates came with its kitchen: only the copies are still to be made.
    void Later(Action make, Action? done) => Run(async () =>
    {
        // The shelf is looked up after this wait, so it is the one in place by then. The callback
        // follows even if no shelf was found.
        await Wait.Frame;
        make();
        done?.Invoke();
    });
}
