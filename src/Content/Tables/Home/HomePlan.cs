using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>What can be built on the hill, as designers describe it: one line for each point with all its choices.</summary>
public sealed partial class HomePlan
{
    const int CoinChoices = 3;

    /// <summary>The home experience that the n-th choice of a point brings.</summary>
    readonly Dictionary<int, int> experiences;

    public HomePlan(TableSources sources)
    {
        experiences = sources.Rows("choice").ToDictionary(row => row.Number("choice"), row => row.Number("experience"));
        Points = [.. sources.Rows("point").Select(Read)];
    }

    public IReadOnlyList<HomePoint> Points { get; }

    HomePoint Read(TextRow row)
    {
        var id = row.Number("point");
        var coins = 0;
        List<HomeChoice> choices = [.. row.Parts("choices").Select(text => ReadChoice(row, id, text, ref coins))];
        if (choices.GroupBy(static choice => choice.Building).FirstOrDefault(static same => same.Count() > 1)?.ToList() is [var first, var second, ..])
            throw row.Wrong($"\"{first.Name}\" and \"{second.Name}\" cost the same thing that only one choice of a point may cost.",
                "Ask for coins, apples or pieces: apples and pieces once each.");
        return new HomePoint(id, row.Text("as found"), choices, row);
    }

    /// <summary>
    /// A choice reads "🦢 Swan basin for 60 apples"; without a price it costs coins. Visits bring pieces, but only the store has
    /// store pieces.
    /// </summary>
    HomeChoice ReadChoice(TextRow row, int point, string text, ref int coins)
    {
        if (Choice().Match(text) is not { Success: true } parts)
            throw row.Wrong($"\"{text}\" is no choice.",
                "Write a picture and a name, such as \"🌿 Ivy gate\" or \"🪷 Lotus bowl for 2 pieces\".");

        var currency = parts.Groups["currency"].Value;
        var number = currency switch { "apples" => 4, "" => ++coins, _ => 5 };
        if (coins > CoinChoices || !experiences.TryGetValue(number, out var experience))
            throw row.Wrong(
                $"\"{text}\" would be choice {number} for coins.",
                $"A point has {CoinChoices} of them; a fourth costs apples (\"for 60 apples\"), a fifth pieces (\"for 4 pieces\").");
        return new HomeChoice(
            point * 10 + number, parts.Groups["picture"].Value, parts.Groups["name"].Value,
            currency == "" ? CoinPrice(row, number) : row.ToNumber(parts.Groups["price"].Value),
            currency switch
            {
                "apples" => ConstDefine.RESOURCE_FRIEND_COIN_ID,
                "pieces" => HomeChoice.Pieces,
                "store pieces" => HomeChoice.StorePieces,
                _ => ConstDefine.RESOURCE_BUILDING_COIN_ID
            },
            experience);
    }

    /// <summary>"1500" is the price of every choice, "1500,1500,4000" has one for each.</summary>
    static int CoinPrice(TextRow row, int choice) =>
        row.Numbers("price") is { Count: 1 or CoinChoices } prices
            ? prices[Math.Min(choice, prices.Count) - 1]
            : throw row.Wrong($"\"{row.Text("price")}\" is no price.", $"Write one for all choices, or {CoinChoices}: 1500,1500,4000.");

    [GeneratedRegex(@"^(?<picture>\S+) (?<name>.+?)( for (?<price>\d+) (?<currency>apples|pieces|store pieces))?$")]
    private static partial Regex Choice();
}

/// <summary>A place of the home and what can stand on it.</summary>
public sealed record HomePoint(int Id, string AsFound, IReadOnlyList<HomeChoice> Choices, TextRow Line)
{
    public int Area => AreaOf(Id);

    /// <summary>The building that stands there before the player builds anything.</summary>
    public int AsFoundBuilding => Id * 10;

    public static int AreaOf(int point) => point / 1000 - 3000;
}

/// <summary>A building that the player can buy. Its picture is a character of the art package.</summary>
public sealed record HomeChoice(int Building, string Picture, string Name, int Price, int Resource, int Experience)
{
    /// <summary>Stand for the building's own fragments, which get their ids later.</summary>
    public const int Pieces = -1, StorePieces = -2;

    public string Icon => IconOf(Building);

    /// <summary>"icon_101_620_2" for the second choice of point 620 in area 101.</summary>
    public static string IconOf(int building) => $"icon_{HomePoint.AreaOf(building / 10)}_{building / 10 % 1000:000}_{building % 10}";
}
