using System.Globalization;
using System.Numerics;

namespace Dwellory.Engine;

/// <summary>An outline of any form in square cells: rows of '#' and '.' from an upper left corner.</summary>
public sealed record TouchShape(Vector2 Corner, float Cell, string[] Rows)
{
    /// <summary>Reads "left top cell .##./####/.##".</summary>
    public static TouchShape Parse(string text)
    {
        var words = text.Split(' ');
        return new TouchShape(new Vector2(Number(0), Number(1)), Number(2), words[3].Split('/'));

        float Number(int index) => float.Parse(words[index], CultureInfo.InvariantCulture);
    }

    public bool Contains(Vector2 point)
    {
        var (column, row) = ((int)MathF.Floor((point.X - Corner.X) / Cell), (int)MathF.Floor((Corner.Y - point.Y) / Cell));
        return row >= 0 && row < Rows.Length && column >= 0 && column < Rows[row].Length && Rows[row][column] == '#';
    }
}
