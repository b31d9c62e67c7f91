using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>What the checks share. Each complaint names the line to mend and what to do.</summary>
abstract class Laws(TableBook book)
{
    protected TableBook Book => book;

    public abstract void Check();

    protected void Report(object row, string what, string remedy) => book.Report(row, what, remedy);

    /// <summary>Rows that the program walks by number need all numbers from the first on.</summary>
    protected void NoGaps<T>(IEnumerable<T> rows, Func<T, int> number, string name, int first = 1) where T : notnull
    {
        var expected = first;
        foreach (var row in rows.OrderBy(number))
        {
            if (number(row) != expected)
                Report(row, $"{name} {expected} is missing before {number(row)}.", "Number the rows without gaps.");
            expected = number(row) + 1;
        }
    }

    /// <summary>Reports a row that names something that isn't there.</summary>
    protected void MustExist<T>(object row, IReadOnlyDictionary<int, T> known, int id, string what)
    {
        if (!known.ContainsKey(id))
            Report(row, $"There is no {what} {id}.", "Correct the number, or add what is missing.");
    }

    /// <summary>The product that an offer names; one of another type is reported and gives null.</summary>
    protected ShopConfig? MustSell(object row, IReadOnlyDictionary<int, ShopConfig> products, int id)
    {
        var type = ProductKind.OfOffer(row).Type;
        if (products.GetValueOrDefault(id) is { } product && product.ProductType == (int)type)
            return product;
        Report(row, $"Product {id} doesn't sell this.", $"Name a product of the type {type}.");
        return null;
    }

    protected Dictionary<int, T> ById<T>(Func<T, int> id) =>
        book.Rows<T>().GroupBy(id).ToDictionary(rows => rows.Key, rows => rows.First());
}
