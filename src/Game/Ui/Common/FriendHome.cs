/*
 * Turns the JSON of a player's home into storage objects, level by level: worlds, areas, build
 * points and builds. Parse starts the descent, and each reader hands its nested object to Fill,
 * which calls the next reader for every member. Bad data isn't handled on the way down but ends in
 * Parse, so one bad value costs the whole home.
 */
using System.Text.Json;

namespace Dwellory;

/// <summary>Reads another player's home as the server sends it: the world part of that player's save.</summary>
static class FriendHome
{
    /// <summary>The home's worlds by id; null when the text is no home.</summary>
    public static StorageDictionary<int, StorageCookWorld>? Parse(string? text)
    {
        try
        {
            // A null text becomes an empty one, which is no valid JSON and so ends in the catch.
            // Fill reads everything before the document is disposed.
            using var json = JsonDocument.Parse(text ?? "");
            return Fill(new StorageDictionary<int, StorageCookWorld>(), json.RootElement, ReadWorld);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException
            or OverflowException or ArgumentException)
        {
            Log.Error("The home that the server sent can't be read", error);
            return null;
        }
    }

    static StorageCookWorld ReadWorld(JsonElement json)
    {
        var world = new StorageCookWorld();
        Fill(world.WorldAreaData, json.GetProperty("worldAreaData"), ReadArea);
        return world;
    }

    static StorageCookWorldArea ReadArea(JsonElement json)
    {
        var area = new StorageCookWorldArea { State = Number(json.GetProperty("state")) };
        Fill(area.BuildPointData, json.GetProperty("buildPointData"), ReadPoint);
        return area;
    }

    static StorageCookBuildPoint ReadPoint(JsonElement json)
    {
        var point = new StorageCookBuildPoint { BuildingId = Number(json.GetProperty("buildingId")) };
        // Unlike the other properties, buildData may be absent; GetProperty would throw here.
        if (json.TryGetProperty("buildData", out var builds))
            Fill(point.BuildData, builds, static build => new StorageCookBuild { Tag = Number(build.GetProperty("tag")) });
        return point;
    }

    static StorageDictionary<int, T> Fill<T>(StorageDictionary<int, T> into, JsonElement json, Func<JsonElement, T> read)
    {
        // The ids are the member names: a member "3" is stored under key 3.
        foreach (var member in json.EnumerateObject())
            into.Add(Number(member.Name), read(member.Value));
        return into;
    }

    // Numbers come as numbers or as texts.
    static int Number(JsonElement value) => Number(value.ToString());
    /// <summary>
    /// Both 12 and "12" arrive as 12; 1.5 or a JSON null throws.
    /// </summary>
    static int Number(string text) => int.Parse(text);
}
