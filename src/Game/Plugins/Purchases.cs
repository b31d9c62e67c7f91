namespace Nuvlet;

/// <summary>A product as the platform's store offers it.</summary>
public sealed record ProductInfo
{
    const int Parts = 5;

    public string? productId { get; init; }
    public string? description { get; init; }
    public string? title { get; init; }
    public string? localePrice { get; init; }

    /// <summary>One of the kinds of products of <see cref="Constants"/>.</summary>
    public int productType { get; init; } = Constants.kProductTypeConsume;

    public int price { get; init; }

    /// <summary>The parts of a message that <see cref="Decode"/> reads. The local price doesn't travel.</summary>
    public string[] Encode() =>
    [
        productId ?? "", productType.ToString(), price.ToString(), description ?? "", title ?? "",
    ];

    /// <summary>Reads a product from parts of a message; null when there are too few.</summary>
    /// <exception cref="FormatException">Kind or price is no number.</exception>
    public static ProductInfo? Decode(string[]? str, int startIndex) => str?.Skip(startIndex).Take(Parts).ToArray() is not [var id, var type, var price, var text, var title]
        ? null
        : new ProductInfo
        {
            productId = id,
            productType = int.Parse(type),
            price = int.Parse(price),
            description = text,
            title = title,
        };

    public static List<ProductInfo> DecodeMany(string[]? str, int startIndex)
    {
        var products = new List<ProductInfo>();
        for (; Decode(str, startIndex) is { } product; startIndex += Parts)
            products.Add(product);
        return products;
    }
}

/// <summary>A purchase, with the store's proof of it.</summary>
public record PaymentInfo
{
    public string? productId { get; init; }
    public string? payload { get; init; }
    public string? desc { get; init; }
    public string? paymentId { get; init; }
    public int count { get; init; }
    public int productType { get; init; }
    public string? purchaseReceipt { get; init; }
    public string? purchaseSignature { get; init; }
    public string? purchaseInfo { get; init; }
}

/// <summary>A purchase as it is counted.</summary>
public sealed record DataStatPurchase : PaymentInfo
{
    public DataStatPurchase() { }

    /// <summary>All that is known of the payment.</summary>
    public DataStatPurchase(PaymentInfo pi) : base(pi) { }

    public string? userId { get; init; }
    public int revenue { get; init; }
}
