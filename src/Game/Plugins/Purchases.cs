namespace Nuvlet;

/// <summary>A product as the platform's store offers it.</summary>
[NotUsed]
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
    public static ProductInfo? Decode(string[]? str, int startIndex) =>
        str?.Skip(startIndex).Take(Parts).ToArray() is [var id, var type, var price, var text, var title]
            ? new() { productId = id, productType = int.Parse(type), price = int.Parse(price), description = text, title = title }
            : null;

    public static List<ProductInfo> DecodeMany(string[]? str, int startIndex)
    {
        var products = new List<ProductInfo>();
        for (; Decode(str, startIndex) is { } product; startIndex += Parts)
            products.Add(product);
        return products;
    }

    public override string ToString() =>
        $"[ProductInfo id:{productId} title:{title} price:{price} localePrice:{localePrice} type:{productType} description:{description}]";
}

/// <summary>A purchase, with the store's proof of it.</summary>
[NotUsed]
public record PaymentInfo
{
    public string? productId { get; set; }
    public string? payload { get; set; }
    public string? desc { get; set; }
    public string? paymentId { get; set; }
    public int count { get; set; }
    public int productType { get; set; }
    public string? purchaseReceipt { get; set; }
    public string? purchaseSignature { get; set; }
    public string? purchaseInfo { get; set; }
}

/// <summary>A purchase as it is counted.</summary>
[NotUsed]
public sealed record DataStatPurchase : PaymentInfo
{
    public string? userId { get; set; }
    public int revenue { get; set; }

    public DataStatPurchase CopyPaymentInfo(PaymentInfo pi)
    {
        (productId, payload, desc, paymentId) = (pi.productId, pi.payload, pi.desc, pi.paymentId);
        (count, productType) = (pi.count, pi.productType);
        (purchaseReceipt, purchaseSignature, purchaseInfo) = (pi.purchaseReceipt, pi.purchaseSignature, pi.purchaseInfo);
        return this;
    }
}
