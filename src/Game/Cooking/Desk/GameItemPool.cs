namespace Dwellory;

/// <summary>
/// What appears in a level for a short time: effects, coins, flying food, customers. All of it is made while the curtains
/// are closed. Whoever takes one shows it, and hides it when it is done: what is hidden is free.
/// </summary>
public sealed partial class GameItemPool : Manager<GameItemPool>
{
    /// <summary>Between the kitchen and the windows.</summary>
    const int OrderAboveKitchen = 8;

    const float WarmUpSeconds = 0.2f;

    /// <param name="Count">How many are made ahead.</param>
    /// <param name="Flies">It moves on a curve.</param>
    sealed record Kind(GamePrefabEnum Id, string Path, int Count, bool Flies = false);

    static readonly Kind[] effects =
    [
        new(GamePrefabEnum.SmallFood, CookGameUIPath.SmallFood, 4, Flies: true),
        new(GamePrefabEnum.BigFood, CookGameUIPath.Bigfood, 2),
        new(GamePrefabEnum.FlyDish, CookGameUIPath.FlyDish, 8, Flies: true),
        new(GamePrefabEnum.FlyPraise, CookGameUIPath.FlyPraise, 4, Flies: true),
        new(GamePrefabEnum.Happy, CookGameUIPath.CharacterHappy_effect, 4),
        new(GamePrefabEnum.InstantCook, CookGameUIPath.InstantCook, 6),
        new(GamePrefabEnum.Combo3, CookGameUIPath.Combo3_effect, 4),
        new(GamePrefabEnum.Combo4, CookGameUIPath.Combo4_effect, 4),
        new(GamePrefabEnum.Combo5, CookGameUIPath.Combo5_effect, 4),
    ];

    /// <summary>Copies of one template under one parent.</summary>
    sealed class Shelf(Template? template, Node parent, Action<Node>? prepare = null)
    {
        public List<Node> Copies { get; } = [];

        public void Make(int count)
        {
            for (var i = 0; i < count && template is not null; i++)
            {
                var copy = CreateHidden(template, parent);
                prepare?.Invoke(copy);
                Copies.Add(copy);
            }
        }

        /// <summary>The first that is free; one more is made when all are in use.</summary>
        public Node? Take()
        {
            foreach (var copy in Copies)
                if (!copy.Active)
                    return copy;
            Make(1);
            return Copies.Count > 0 && !Copies[^1].Active ? Copies[^1] : null;
        }
    }

    readonly Dictionary<GamePrefabEnum, Shelf> effectShelves = [];
    readonly Dictionary<string, Shelf> foodShelves = [];
    readonly Dictionary<string, Shelf> avatarShelves = [];
    readonly HashSet<int> warmMaps = [];
    LevelCollection? level;

    /// <summary>The effects that serve all levels have been made.</summary>
    public bool IsInitDone { get; private set; }

    static Node EffectRoot => UIRoot.Instance.EffectRoot;

    public Node? GetClone(GamePrefabEnum kind) => effectShelves.GetValueOrDefault(kind)?.Take();

    /// <summary>A copy of a food that can fly, by the name of its picture.</summary>
    public Node? GetFlyFoodClone(string templateName) => foodShelves.GetValueOrDefault(templateName)?.Take();

    public Node? GetAvatarClone(string avatarName) => avatarShelves.GetValueOrDefault(avatarName)?.Take();

    /// <summary>Hides all that flies or shines. Who used it has gone.</summary>
    public void HideAll()
    {
        foreach (var root in (Node?[])[EffectRoot, level?.DeskCtr?.FlyFoodRoot, level?.DeskCtr?.FlyCoinRoot])
            if (root.Alive())
                foreach (var child in root.Children)
                    child.Active = false;
    }

    static Node CreateHidden(Template template, Node parent)
    {
        var copy = template.Create();
        copy.Name = template.Name + "(Clone)";
        copy.Active = false;
        copy.SetParent(parent, keepWorldPlace: false);
        return copy;
    }

    static string PathOf(LevelCollection collection, string template) => $"{CookGameUIPath.MapFolderPrefix}{collection.MapId}/{template}";

    static IEnumerable<string> OrderPicturesOf(LevelCollection collection) =>
        collection.MapConfigSet.FoodConfigs.Select(static food => food.OrderPrefab).Where(static name => name != "").Distinct();
}
