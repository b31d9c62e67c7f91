using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>The neighbours: players whom nobody plays. Their homes grow with the one who looks at them.</summary>
sealed class Robots(GameTables tables)
{
    const uint FirstId = 1001;

    /// <summary>Areas that a neighbour can be ahead or behind.</summary>
    const int Reach = 2;

    const int Locked = 0, Open = 1, Complete = 2;
    const int Owned = 1;

    // Each has the head of the same number in the atlas RobotAvater: face and name must fit.
    static readonly string[] Names =
    [
        "Juniper", "Oskar", "Mei", "Tariq", "Lotte", "Pablo", "Ines", "Yuki", "Femi", "Greta", "Nilo", "Asha",
        "Hugo", "Wren", "Dario", "Salma", "Piet", "Noor", "Elif", "Rune", "Kofi", "Maren", "Teo", "Zia",
    ];

    public static uint[] Ids { get; } = [.. Names.Select((_, index) => FirstId + (uint)index)];

    public static bool Has(uint id) => Ids.Contains(id);

    public static string NameOf(uint id) => Names[id - FirstId];

    /// <summary>The number of a neighbour's head, from 1.</summary>
    public static uint HeadOf(uint id) => id - FirstId + 1;

    /// <summary>Different neighbours, none of them in <paramref name="but"/>.</summary>
    public static uint[] Choose(Random random, int count, params uint[] but)
    {
        var others = Ids.Except(but).ToArray();
        random.Shuffle(others);
        return others[..Math.Min(count, others.Length)];
    }

    public PlayerInfo InfoOf(uint id, PlayerState seenBy) => new()
    {
        PlayerId = id,
        FacebookName = NameOf(id),
        FacebookId = Friends.Of(seenBy).Contains(id) ? $"{id}" : "",
        IsRobot = true,
        RobotAvatarId = HeadOf(id),
        HomeLevel = (uint)HomeOf(id, seenBy).Level,
    };

    public uint TreeLevelOf(uint id, PlayerState seenBy)
    {
        var near = (int)seenBy.Purse.TreeLevel + Trait(id, "tree", 3) - 1;
        return (uint)Math.Clamp(near, 1, tables.Decoration.TopFriendTreeLevel);
    }

    /// <summary>Apples on a neighbour's tree: never few, or a raid would be a disappointment.</summary>
    public uint ApplesOf(uint id, PlayerState seenBy)
    {
        var level = TreeLevelOf(id, seenBy);
        var limit = tables.Decoration.FriendTreeLevelList.Find(row => row.Level == level)?.Limit ?? 0;
        return (uint)(limit * (50 + Trait(id, "apples", 51)) / 100);
    }

    /// <summary>The home as JSON, in the form of the world records of a save.</summary>
    public string MapOf(uint id, PlayerState seenBy) => JsonSerializer.Serialize(HomeOf(id, seenBy).Worlds);

    (Dictionary<int, object> Worlds, int Level) HomeOf(uint id, PlayerState seenBy)
    {
        var home = tables.Decoration;
        // The areas that open one after the other. The others are open to everybody and hold only events.
        var road = home.AreaConfigs.Where(area => area.JoinMaxArea != 0).OrderBy(area => area.AreaId).ToList();
        var known = Math.Max(1, road.FindIndex(area => area.AreaId == seenBy.Wheel.Area));
        var near = known + Trait(id, "area", 2 * Reach + 1) - Reach;
        // Everybody has at least finished their front yard.
        var reached = Math.Clamp(near, Math.Min(1, road.Count - 1), road.Count - 1);

        var experience = 0;
        var areas = new Dictionary<int, object>();
        foreach (var area in home.AreaConfigs.OrderBy(area => area.AreaId))
        {
            var place = road.IndexOf(area);
            var state = place < 0 ? Open : place < reached ? Complete : place == reached ? Open : Locked;
            var points = new Dictionary<int, object>();
            // Neighbours build in the table's order, as players mostly do: the lantern is lit last.
            var built = state == Complete ? area.HungPoints.Count
                : place == reached ? Math.Max(1, area.HungPoints.Count - 1 - Trait(id, "unbuilt", 4)) : 0;
            foreach (var (index, point) in area.HungPoints.Select(text => home.GetBuildingPointsConfig(int.Parse(text)))
                .OfType<DecorationBuildingPointConfig>().Index())
            {
                var isBuilt = index < built || point.Id == ConstDefine.BUILDING_POINT_FRIEND_TREE;
                if (!isBuilt || ChoiceOf(id, point) is not { } choice)
                    continue;
                experience += choice.HomeEXP + point.UnlockHomeEXP;
                var buildData = new Dictionary<int, object> { [choice.BuildingId] = new { tag = Owned } };
                points[point.Id] = new { buildingId = choice.BuildingId, buildData };
            }
            // What lies beyond the player's own areas stays under clouds: the game hasn't fetched its art.
            areas[area.AreaId] = place > known ? new { state = Locked, buildPointData = new Dictionary<int, object>() }
                : new { state, buildPointData = points };
        }
        return (new() { [1] = new { worldAreaData = areas } }, home.GetHomeLevelFromExp(experience));
    }

    /// <summary>Neighbours take what coins can buy; a point that offers no choice shows its own building.</summary>
    DecorationBuildingConfig? ChoiceOf(uint id, DecorationBuildingPointConfig point)
    {
        var choices = point.ReplaceableBuildingList.Select(text => tables.Decoration.GetBuildingConfig(int.Parse(text)))
            .OfType<DecorationBuildingConfig>()
            .Where(building => building is { OpenType: 1, OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID, OpenActivityType: 0 })
            .ToList();
        return choices.Count > 0
            ? choices[Trait(id, $"{point.Id}", choices.Count)]
            : tables.Decoration.GetBuildingConfig(point.DefaultBuilding);
    }

    /// <summary>A number that is always the same for this neighbour and topic, whenever one looks.</summary>
    static int Trait(uint id, string topic, int below)
    {
        var digest = SHA256.HashData(Encoding.UTF8.GetBytes($"{id} {topic}"));
        return (int)(BinaryPrimitives.ReadUInt32LittleEndian(digest) % (uint)below);
    }
}
