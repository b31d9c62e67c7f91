/*
 * Each call of Act turns draws from one random source into a tap, a drag, a turn of the wheel or
 * the Escape key.
 */
using System.Numerics;

namespace Dwellory.Tools;

/// <summary>Clicks, drags and presses keys at random.</summary>
sealed class Monkey(Random chance)
{
    Vector2 Anywhere => new(chance.NextSingle() * Screen.Width, chance.NextSingle() * Screen.Height);

    /// <summary>
    /// The arms are tried from the top, so each takes what the ones before it leave of 0 to 19: 7,
    /// 3, 3, 1, 3, 1 and 2 chances in 20.
    /// </summary>
    public void Act() => _ = chance.Next(20) switch
    {
        < 7 => Finger.Tap(AnyButton()),
        < 10 => Finger.Tap(AnyButton(), times: 2),
        < 13 => Finger.Tap(Anywhere),
        < 14 => Finger.Tap(Anywhere, times: 2),
        < 17 => Finger.Drag(Anywhere, Anywhere),
        < 18 => Finger.Send(new InputEvent(InputKind.Wheel, Position: Anywhere, Wheel: chance.Next(-3, 4))),
        _ => Finger.Send(new InputEvent(InputKind.Key, Key: Key.Escape)),
    };

    Vector2 AnyButton()
    {
        var buttons = UIRoot.Instance.Node.GetAllInTree<Button>(hidden: false).ToArray();
        chance.Shuffle(buttons);
        // A button for which there is no point to aim at is passed over; with none left the tap
        // lands anywhere.
        return buttons.Select(static button => Aim.At(button.Node)).FirstOrDefault(static point => point is not null) ?? Anywhere;
    }
}
