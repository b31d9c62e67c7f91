/*
 * Checks the pictures of the kitchens in two ways, by rendered pixels and by the node tree. The
 * first test draws the distinct wishes of each map at each level through Shoot and compares them
 * in pairs with Difference. The second sets the clip of each Phase0 node to 0.99 and looks in it
 * for visible images of the food under Phase1, with IsFood and OpacityIn as helpers. Both gather
 * their findings in a list and assert after the loops, so one run names them all.
 */
using Dwellory.Tools;

namespace Game.Tests.Cooking;

/// <summary>What the player must be able to read off the pictures of a kitchen, at all levels of its foods and machines.</summary>
public sealed class KitchenPictureTests : KitchenGame
{
    /// <summary>
    /// Levels count from 0, so there is one more of them than the highest number.
    /// </summary>
    const int Levels = GameCommonConst.C_MaxUpgradeLevel + 1;

    static Dictionary<int, MapConfigSet> Kitchens => Config.Maps.MapConfigDict;

    [Fact]
    public void All_dishes_can_be_told_apart_in_a_wish()
    {
        // On the scale of Difference, which runs from 0 for equal pictures to 255. A pair at
        // exactly 48 passes.
        const double Alike = 48;
        List<string> alike = [];
        foreach (var (map, kitchen) in Kitchens)
            for (var level = 0; level < Levels; level++)
            {
                // A pizza that waits for its oven has the parts of the baked one.
                var dishes = kitchen.FoodConfigs.Where(WishPicture.IsWish)
                    .DistinctBy(food => food.Ingredients.Count == 0 ? $"{food.Id}" : string.Join(' ', food.Ingredients.Order()))
                    .Select(food => (food.Id, Pixels: Shoot(WishPicture.Draw(map, kitchen, food, level)))).ToList();
                // Skip(i + 1) leaves out the dish itself and the pairs seen before: three dishes
                // give 0-1, 0-2 and 1-2.
                foreach (var (i, one) in dishes.Index())
                    foreach (var other in dishes.Skip(i + 1))
                        if (Difference(one.Pixels, other.Pixels) is < Alike and var difference)
                            alike.Add($"{one.Id} and {other.Id} at level {level}: {difference:0.0}");
            }
        Assert.True(alike.Count == 0, string.Join("\n", alike));
    }

    /// <summary>As large as in a customer's bubble.</summary>
    static byte[] Shoot(Node wish)
    {
        const float Side = 120, WishScale = 0.55f;
        wish.WithRect().Size = new(Side, Side);
        wish.SetParent(Stage.Root, keepWorldPlace: false);
        var picture = Snapshot.Of(wish, WishScale);
        wish.DestroyNow();
        return picture.ToPixels();
    }

    /// <summary>How far two pictures are apart where they differ most: a patch of the size that catches the eye.</summary>
    static double Difference(byte[] one, byte[] other)
    {
        const int Patch = 10, Step = 2;
        // Holds for square pictures with four bytes to a pixel: 17424 bytes are 4356 pixels, a
        // side of 66.
        var side = (int)Math.Sqrt(one.Length / 4);
        var most = 0;
        for (var top = 0; top + Patch <= side; top += Step)
            for (var left = 0; left + Patch <= side; left += Step)
            {
                var sum = 0;
                // A pixel counts with the one channel that differs most, so a patch of 100 pixels
                // sums up to 25500 at most.
                for (var y = top; y < top + Patch; y++)
                    for (var x = left; x < left + Patch; x++)
                        sum += Enumerable.Range((y * side + x) * 4, 4).Max(i => Math.Abs(one[i] - other[i]));
                most = Math.Max(most, sum);
            }
        return (double)most / (Patch * Patch);
    }

    [Fact]
    public void Nothing_looks_done_before_it_is()
    {
        List<string> early = [];
        var count = 0;
        foreach (var map in Kitchens.Keys)
        {
            var kitchen = Template.Create($"Maps/Map{map}/map{map}", Stage.Root);
            foreach (var work in kitchen.GetAllInTree<Animator>().Select(static clip => clip.Node).Where(static node => node.Name == "Phase0"))
            {
                var clip = work.Get<Animator>()!;
                clip.Play(clip.Clips!.First!);
                clip.Seek(0.99f);
                var food = work.Parent!.Find("Phase1")!.GetAllInTree<Image>().Where(static image => IsFood(image.Node))
                    .Select(static image => image.Source).ToHashSet();
                // Opacity multiplies on the way up: 0.5 within 0.5 gives 0.25, which is still
                // allowed.
                if (work.GetAllInTree<Image>().Any(image => food.Contains(image.Source) && OpacityIn(work, image.Node) > 0.3f))
                    early.Add(work.PathText());
                count++;
            }
            kitchen.DestroyNow();
        }
        Assert.Empty(early);
        // If the search by node names found no machines, the list would be empty too and prove
        // nothing.
        Assert.True(count > 100);
    }

    static bool IsFood(Node? node) => node is not null && (node.Name is "Cooked" or "Full" or "food" || IsFood(node.Parent));

    /// <summary>
    /// The product stops below the work node, whose own alpha is left out.
    /// </summary>
    static float OpacityIn(Node work, Node? node) =>
        node is null || node == work ? 1 : node.Alpha * node.Pose.Alpha * OpacityIn(work, node.Parent);
}
