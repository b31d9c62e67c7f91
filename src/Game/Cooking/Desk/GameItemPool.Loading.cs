/*
 * Fills the shelves from which the pool lends its copies. TryInitAsync builds the effect shelves
 * shared by all levels under EffectRoot, while PreloadGameAsync replaces the food, avatar, payment
 * and coin shelves for each level and hangs their copies in that level's kitchen. Both load
 * templates through LoadAll and then let Shelf.Make create hidden copies. A template that failed
 * to load leaves a shelf that makes nothing, so taking from it gives null. Pictures for wishes use
 * no shelf: they hang under a customer's own root and are found again by name and by being hidden.
 */
namespace Dwellory;

/// <summary>How the pool is filled while the curtains are closed.</summary>
public sealed partial class GameItemPool
{
    const int FlyingFoods = 5, AvatarsOfAKind = 2, CoinsAndPayments = 4, IconsOfAFood = 3;

    /// <summary>Makes what serves all levels, once.</summary>
    public async Task TryInitAsync()
    {
        if (IsInitDone)
            return;
        var templates = await LoadAll(effects.Select(static kind => kind.Path));
        foreach (var kind in effects)
        {
            var shelf = effectShelves[kind.Id] = new Shelf(templates[kind.Path], EffectRoot, copy => Prepare(copy, kind.Flies));
            shelf.Make(kind.Count);
        }
        await PrewarmAnimatorCommonAsync();
        // Set last, so an exception on the way leaves it false and the next call starts over.
        IsInitDone = true;
    }

    /// <summary>
    /// Runs on each copy its shelf makes, including the extra one that Take adds when all are in
    /// use.
    /// </summary>
    static void Prepare(Node copy, bool flies)
    {
        copy.GetOrAdd<Canvas>().Order = OrderAboveKitchen;
        if (flies)
            copy.Add<FlyTransformEffect>();
    }

    public async Task PrewarmAnimatorCommonAsync() => await WarmUp(CookGameUIPath.AnimatorPrewarmPoolCommon);

    /// <summary>Shows a restaurant's effects once before they are needed, so that they don't stutter in play.</summary>
    public async Task PrewarmAnimatorGameAsync(int mapId)
    {
        if (!warmMaps.Contains(mapId) && await WarmUp($"{CookGameUIPath.MapFolderPrefix}{mapId}/AnimatorPrewarmPoolMap{mapId}"))
            warmMaps.Add(mapId);
    }

    /// <summary>
    /// Returns as soon as the copy is shown, without waiting for it to be hidden again. False means
    /// the template is missing; the restaurant then stays out of warmMaps and is tried again next
    /// time.
    /// </summary>
    async Task<bool> WarmUp(string path)
    {
        if ((await LoadAll([path]))[path] is not { } template)
            return false;
        var shown = template.Create(EffectRoot);
        _ = Tween.Later(WarmUpSeconds, () => shown.Active = false);
        return true;
    }

    /// <summary>Makes what belongs to one level. The last level's went with its kitchen.</summary>
    public async Task PreloadGameAsync(LevelCollection collection)
    {
        // Set before the first await, so that HideAll already reaches this level's roots while its
        // copies are still loading.
        level = collection;
        var desk = collection.DeskCtr;
        await Fill(foodShelves, OrderPicturesOf(collection).ToDictionary(static name => name, name => PathOf(collection, name)),
            desk.FlyFoodRoot, FlyingFoods);
        await Fill(avatarShelves, AvatarConfig.Names.ToDictionary(static name => name, static name => "Character/" + name),
            desk.NPCsNode, AvatarsOfAKind,
            static copy => copy.Add<CharacterAnimationController>());

        var (pay, coin) = ("UI/UIEffect/" + collection.WorldConfig?.PayEffect, "UI/UIEffect/" + collection.WorldConfig?.FlyCoinEffect);
        var templates = await LoadAll([pay, coin]);
        (effectShelves[GamePrefabEnum.Pay] = new Shelf(templates[pay], desk.FlyCoinRoot, ShowGoal)).Make(CoinsAndPayments);
        (effectShelves[GamePrefabEnum.FlyCoin] = new Shelf(templates[coin], desk.FlyCoinRoot, copy =>
        {
            copy.Add<FlyTransformEffect>();
            ShowGoal(copy);
        })).Make(CoinsAndPayments);

        // What flies to the goal looks like it: flames, where combos count.
        void ShowGoal(Node copy)
        {
            foreach (var image in copy.GetAllInTree<Image>().Where(image => image.Sprite == Icons.OfCoin(collection.WorldId)))
                image.Sprite = LevelSigns.GoalOf(collection);
        }
    }

    async Task Fill(Dictionary<string, Shelf> shelves, Dictionary<string, string> paths, Node parent, int count,
        Action<Node>? prepare = null)
    {
        // Cleared before the load, so a request during the wait finds no shelf and gets null, not
        // a copy from the previous level.
        shelves.Clear();
        var templates = await LoadAll(paths.Values);
        foreach (var (name, path) in paths)
            (shelves[name] = new Shelf(templates[path], parent, prepare)).Make(count);
    }

    /// <summary>Loads templates side by side. One that is missing is told and stays null.</summary>
    static async Task<Dictionary<string, Template?>> LoadAll(IEnumerable<string> paths)
    {
        // The wait below compares counts, and the dictionary holds a path once: if payment and
        // coin named the same path, two wanted entries would never be matched by one loaded.
        var wanted = paths.Distinct().ToList();
        Dictionary<string, Template?> loaded = [];
        foreach (var path in wanted)
            ResourcesManager.Instance.LoadResourceAsync<Template>(path, template => loaded[path] = template);
        // A missing template counts as well, because its null is stored under its path.
        await Wait.Until(() => loaded.Count == wanted.Count);
        return loaded;
    }

    /// <summary>Makes the pictures for one customer's wishes.</summary>
    public void PreloadOrderFood(LevelCollection collection, Node orderFoodRoot)
    {
        foreach (var name in OrderPicturesOf(collection))
            if (ResourcesManager.Instance.LoadResource<Template>(PathOf(collection, name)) is not { } template)
                Log.Error("Load foodGO failed : " + PathOf(collection, name));
            else
                for (var i = 0; i < IconsOfAFood; i++)
                    CreateHidden(template, orderFoodRoot);
    }

    /// <summary>A free picture for a wish, still hidden.</summary>
    public Node? GetOrderFoodClone(LevelCollection collection, Node orderFoodRoot, FoodConfig foodConfig)
    {
        // A picture counts as free while it is hidden, so the caller must show it before asking
        // again or it gets the same one. With three copies shown, a fourth request creates another
        // under this root, where later searches find it too.
        for (var i = orderFoodRoot.Children.Count - 1; i >= 0; i--)
            if (orderFoodRoot.Children[i] is { Active: false } child && child.Name == foodConfig.OrderPrefab + "(Clone)")
                return child;
        return ResourcesManager.Instance.LoadResource<Template>(PathOf(collection, foodConfig.OrderPrefab)) is { } template
            ? CreateHidden(template, orderFoodRoot)
            : null;
    }
}
