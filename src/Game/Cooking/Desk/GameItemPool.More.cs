namespace Dwellory;

/// <summary>Makes more copies of a kind ahead than a level begins with.</summary>
public sealed partial class GameItemPool
{
    public void PreloadSmallFood(int count) => Preload(GamePrefabEnum.SmallFood, count);
    public void PreloadBigFood(int count) => Preload(GamePrefabEnum.BigFood, count);
    public void PreloadHappy(int count) => Preload(GamePrefabEnum.Happy, count);
    public void PreloadInstantCook(int count) => Preload(GamePrefabEnum.InstantCook, count);
    public void PreloadCombo3(int count) => Preload(GamePrefabEnum.Combo3, count);
    public void PreloadCombo4(int count) => Preload(GamePrefabEnum.Combo4, count);
    public void PreloadCombo5(int count) => Preload(GamePrefabEnum.Combo5, count);
    public void PreloadPay(int count) => Preload(GamePrefabEnum.Pay, count);
    public void PreloadFlyCoin(int count) => Preload(GamePrefabEnum.FlyCoin, count);
    public void PreloadFlyDish(int count) => Preload(GamePrefabEnum.FlyDish, count);
    public void PreloadFlyPraise(int count) => Preload(GamePrefabEnum.FlyPraise, count);

    public void PreloadFlyFoodClone(string templateName, int count) => foodShelves.GetValueOrDefault(templateName)?.Make(count);
    public void PreloadAvatarClone(string avatarName, int count) => avatarShelves.GetValueOrDefault(avatarName)?.Make(count);

    public void PreloadFlyFoodCloneAsync(string templateName, int count, Action? done) =>
        Later(() => PreloadFlyFoodClone(templateName, count), done);
    public void PreloadAvatarCloneAsync(string avatarName, int count, Action? done) =>
        Later(() => PreloadAvatarClone(avatarName, count), done);

    void Preload(GamePrefabEnum kind, int count) => effectShelves.GetValueOrDefault(kind)?.Make(count);

    // A level's templates came with its kitchen: only the copies are still to be made.
    void Later(Action make, Action? done) => Run(async () =>
    {
        await Wait.Frame;
        make();
        done?.Invoke();
    });
}
