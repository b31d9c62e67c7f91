namespace Dwellory;

/// <summary>
/// The hands that a waiting customer lays on the counter. The customer stands behind it and they lie on top, so they hang on a
/// layer of the kitchen's own.
/// </summary>
sealed class CustomerHands
{
    readonly Node guest, hands;

    CustomerHands(Node guest, Node hands) => (this.guest, this.hands) = (guest, hands);

    /// <summary>Takes the hands out of a figure that has some for the counter.</summary>
    public static CustomerHands? TakeFrom(Node guest)
    {
        if (guest.Parent?.Parent?.Find("Hands") is not { } layer || guest.FindDeep("hands_counter") is not { } hands)
            return null;
        hands.SetParent(layer, keepWorldPlace: false);
        foreach (var picture in hands.Children)
            picture.Active = true;
        hands.Active = false;
        return new CustomerHands(guest, hands);
    }

    /// <summary>Who walks, rejoices or clenches the fists needs the hands.</summary>
    public void Follow(string action)
    {
        hands.Active = action is AvatarActionConst.C_Stand or AvatarActionConst.C_Upset;
        hands.WorldPosition = guest.WorldPosition;
        hands.Scale = guest.Scale;
    }

    public void Hide() => hands.Active = false;
}
