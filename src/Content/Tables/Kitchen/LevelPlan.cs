/*
 * Turns one row of a restaurant's level table into the two records that the book stores for it,
 * the level's settings and the list of its customers. The constructor does everything: it reads
 * goal, guests, rushes, patience and gaps, checks them against each other, and only then fills
 * Config and Timeline. The number of guests comes out of the wishes and limits where rushes may
 * begin; the number of rushes in turn limits how many phases patience and gap may have. A cell
 * that fails a check throws an error bound to the row, so no half-made plan reaches KitchenTables.
 */
using System.Text.RegularExpressions;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>
/// One line of a restaurant's levels. Wishes are written with the letters of the foods: "2P 1C 2J" in all, which are
/// dealt to the customers, or "P, C J, P" for each customer in turn.
/// </summary>
sealed partial class LevelPlan
{
    static readonly Dictionary<string, int> Goals = new() { ["coins"] = 0, ["dishes"] = 1, ["likes"] = 2, ["combocoins"] = 3 };
    /// <summary>
    /// The empty word is a valid entry, so a level without a way to fail leaves the cell blank and
    /// gets 0.
    /// </summary>
    static readonly Dictionary<string, int> Fails = new() { [""] = 0, ["thrown"] = 1, ["burnt"] = 2, ["left"] = 3, ["any"] = 4 };

    readonly int map;
    /// <summary>
    /// Food ids by letter, built once in KitchenTables.Write and handed to the plan of each level.
    /// </summary>
    readonly Dictionary<char, int> foods;

    /// <summary>
    /// Line and foods must be set before anything else here, because ReadGoal, Guests and
    /// ReadRushes take no row and read them from the instance.
    /// </summary>
    public LevelPlan(int map, TextRow line, Dictionary<char, int> foods)
    {
        (this.map, Line, this.foods) = (map, line, foods);
        var id = LevelIds.Of(map, line.Number("level"));
        // A goal is a number and a word with one space between: "12 dishes" gives kind 1 and
        // amount 12.
        var (goal, amount) = ReadGoal();
        var guests = Guests();
        var rushes = ReadRushes(guests.Count);
        var (patience, gaps) = (line.Numbers("patience"), line.Parts("gap").Select(line.ToDecimal).ToList());
        // One rush makes two phases, so two values are the most that fit then; fewer are accepted.
        if (Math.Max(patience.Count, gaps.Count) > rushes.Count + 1)
            throw line.Wrong("There are more phases in \"patience\" or \"gap\" than in \"rush\".",
                "Each rush begins one more phase. A comma stands between two, a point within a number.");
        // The last gap is a divisor below and the time between guests, so an empty list or a zero
        // must stop here.
        if (gaps is [] || gaps.Exists(static gap => gap <= 0))
            throw line.Wrong($"Guests can't come \"{line.Text("gap")}\" seconds apart.", "Write a number such as 6.5.");

        // Rushes count guests from 1 in the source and from 0 in PromptLocation. A single patience
        // goes only into the default; PatientTime is filled from two phases on. Gaps become ratios
        // to the last one: 8, 6, 4 are stored as 2, 1.5, 1, and without a rush none are stored.
        Config = new CopyConfig
        {
            LevelId = id,
            MapId = map.ToString(),
            LevelPassType = goal,
            LevelPassValue = amount,
            LevelFailType = Fails.TryGetValue(line.Text("fail"), out var fail) ? fail : throw Unknown("fail", Fails.Keys),
            TimeOut = line.Number("time"),
            OverlappedDefaultPatience = patience.FirstOrDefault(),
            PromptLocation = rushes.ConvertAll(static guest => guest - 1),
            PatientTime = patience.Count > 1 ? patience : [],
            // Customers who come once more keep the pace of the last phase.
            CustomerGapTime = rushes.Count > 0 ? gaps.ConvertAll(gap => gap / gaps[^1]) : [],
            ComeInOrder = line.ToFlag(line.Text("in order")),
            WinRateCount = 1,
        };
        // The first guest has time 0 and each later one the last gap, the same number by which the
        // ratios in CustomerGapTime were divided. Changing one without the other would alter the
        // pace.
        Timeline = new TimelineConfig
        {
            LevelId = id,
            Infos = [.. guests.Select((wishes, i) => new TimelineCustomerInfo { Time = i == 0 ? 0 : gaps.LastOrDefault(), Foods = wishes })],
        };
    }

    public TextRow Line { get; }
    public CopyConfig Config { get; }
    public TimelineConfig Timeline { get; }

    (int Kind, int Amount) ReadGoal() =>
        Line.Text("goal").Split(' ') is [var amount, var kind] && Goals.TryGetValue(kind, out var number)
            ? (number, Line.ToNumber(amount))
            : throw Unknown("goal", Goals.Keys.Select(goal => $"\"12 {goal}\""));

    /// <summary>The numbers of the guests with whom a rush begins, from 1.</summary>
    List<int> ReadRushes(int guests)
    {
        var rushes = Line.Numbers("rush");
        // Each rush is paired with the next one, and the last with the number after the final
        // guest. With 20 guests, "5,12" gives the pairs 5-12 and 12-21, so 7 and 9 guests are
        // compared with RushSize.
        var hasRoom = rushes.Zip(rushes.Skip(1).Append(guests + 1)).All(static next => next.Second - next.First >= LevelPhases.RushSize);
        // No rushes at all is valid: the default of 2 lets an empty list pass, while a rush that
        // begins with guest 1 is refused.
        return hasRoom && rushes.FirstOrDefault(2) > 1
            ? rushes
            : throw Line.Wrong($"Rushes can't begin with the guests {Line.Text("rush")} of {guests}.",
                $"Somebody comes before the first one, and each has {LevelPhases.RushSize} guests of its own.");
    }

    ContentException Unknown(string column, IEnumerable<string> known) =>
        Line.Wrong($"\"{Line.Text(column)}\" can't stand in the column \"{column}\".",
            $"Write one of {string.Join(", ", known.Where(word => word != ""))}.");

    IReadOnlyList<List<int>> Guests()
    {
        var text = Line.Text("wishes");
        // A comma decides the form. With commas the number of guests follows from the pieces and
        // the column "guests" is not read; only letters count, so a digit there repeats nothing.
        // Without one, the wishes are sorted by position and dealt out.
        return text.Contains(',')
            ? [.. text.Split(',').Select(guest => guest.Where(char.IsLetter).Select(FoodOf).ToList())]
            : Deal([.. Wish().Matches(text).SelectMany(Spread).OrderBy(wish => wish.Position).Select(wish => wish.Food)],
                Line.Number("guests"));
    }

    /// <summary>The n wishes for one food, each with its place in the level, so that all foods come evenly mixed.</summary>
    IEnumerable<(double Position, int Food)> Spread(Match wish)
    {
        // A letter without a number counts once, and "0P" adds nothing.
        var count = wish.Groups[1].Length == 0 ? 1 : int.Parse(wish.Groups[1].ValueSpan);
        var food = FoodOf(wish.Groups[2].Value[0]);
        // Positions lie in the middle of equal slices between 0 and 1. "2P 1C 2J" puts P and J at
        // 0.25 and 0.75 and C at 0.5; the sort is stable, so the result is P J C P J.
        return Enumerable.Range(0, count).Select(i => ((i + 0.5) / count, food));
    }

    int FoodOf(char letter) =>
        foods.TryGetValue(letter, out var food)
            ? food
            : throw Line.Wrong($"No food has the letter {letter}.", $"Correct it, or give the letter to a food in [food {map}].");

    /// <summary>Everybody gets one wish; what is left goes to customers with a second one, evenly among them.</summary>
    List<List<int>> Deal(List<int> wishes, int guests)
    {
        // These bounds make the slices below hold one to three wishes each.
        if (wishes.Count < guests || wishes.Count > guests * 3)
            throw Line.Wrong($"{wishes.Count} wishes don't fit {guests} guests.", "Each guest wishes for one to three things.");

        List<List<int>> dealt = [];
        for (int guest = 0, next = 0; guest < guests; guest++)
        {
            // The end is the rounded-down share of all wishes up to this guest, so the last end
            // equals the total and nothing is lost. Five wishes for three guests end at 1, 3 and
            // 5, which gives 1, 2 and 2 wishes. The small addend can't lift a real fraction to the
            // next whole number below 10000 guests.
            var end = (int)Math.Floor((guest + 1) * (double)wishes.Count / guests + 0.0001);
            dealt.Add(wishes[next..end]);
            next = end;
        }
        return dealt;
    }

    /// <summary>
    /// The number must touch its letter: "2 P" is read as a single P. Whatever lies between matches
    /// is passed over.
    /// </summary>
    [GeneratedRegex(@"(\d*)([A-Z])")]
    private static partial Regex Wish();
}
