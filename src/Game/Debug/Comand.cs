using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Dwellory;

/// <summary>What a command can't do without. While it is missing, the command does nothing.</summary>
[Flags]
public enum Needs
{
    Nothing = 0,
    First = 1,
    Second = 2,
    Both = First | Second,

    /// <summary>The player is on the home map, not before the login.</summary>
    World = 4,
}

/// <summary>A button of a debug panel.</summary>
/// <param name="TitleStr">Its second line says what belongs into the input fields.</param>
/// <param name="Closes">The panel closes when the action has run to its end.</param>
public sealed record Comand(string TitleStr, Needs Needs, bool Closes, Action<CommandInput> Action)
{
    public bool CanRunHere => !Needs.HasFlag(Needs.World) || SceneFsm.IsAtHome;

    /// <summary>Runs the command with the texts of the two input fields; true when the panel is to close.</summary>
    public bool ClickCallBack(string first, string second)
    {
        if (!CanRunHere || (Needs.HasFlag(Needs.First) && first == "") || (Needs.HasFlag(Needs.Second) && second == ""))
            return false;
        try
        {
            Action(new CommandInput(first, second));
            return Closes;
        }
        catch (CommandInput.Stop)
        {
            return false;
        }
    }
}

/// <summary>What was typed for a command. Asking for something that it doesn't hold ends the command there, quietly.</summary>
public sealed record CommandInput(string First, string Second)
{
    public int X => Number(First);
    public int Y => Number(Second);
    public int? MaybeX => Parse(First);
    public int? MaybeY => Parse(Second);

    /// <summary>The first number, or a usual one when its field is empty.</summary>
    public int XOr(int usual) => First == "" ? usual : X;

    public float Decimal
    {
        get
        {
            Require(float.TryParse(First, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value));
            return value;
        }
    }

    /// <summary>The level that the first field names as "map@number".</summary>
    public int LevelId
    {
        get
        {
            var parts = First.Split('@');
            Require(parts.Length > 1);
            var (map, number) = (Number(parts[0]), Number(parts[1]));
            Require(Config.Maps.MapConfigDict.ContainsKey(map) && number is > 0 and < LevelIds.PerMap);
            return LevelIds.Of(map, number);
        }
    }

    public static int Number(string text) => Parse(text) ?? throw new Stop();

    /// <summary>Ends the command when a row or an object is missing.</summary>
    public static T Found<T>(T? thing) where T : class => thing ?? throw new Stop();

    public static void Require([DoesNotReturnIf(false)] bool isSo)
    {
        if (!isSo)
            throw new Stop();
    }

    static int? Parse(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    internal sealed class Stop : Exception;
}
