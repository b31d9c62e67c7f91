namespace Dwellory.Tools;

// Friends, letters and sharing.
sealed partial class Habits
{
    static Rows SocialRows => new()
    {
        [typeof(UiRenameController)] = static (_, window) => Rename(window),
    };

    bool SocialErrands() => false;

    static bool Rename(Node window)
    {
        if (window.GetInTree<InputField>() is { Text: not "Sunny Side" } field && Finger.Tap(field.Node))
        {
            for (var left = field.Text.Length; left > 0; left--)
                Finger.Send(new InputEvent(InputKind.Key, Key: Key.Backspace));
            return Finger.Send(new InputEvent(InputKind.Text, Text: "Sunny Side"));
        }
        return GoOn(window);
    }
}
