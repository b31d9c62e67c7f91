namespace Quenlo;

/// <summary>Something that shows the text of a key in the player's language.</summary>
public abstract class AbstractLocalize : Component
{
    protected string CurrLocalize { get; set; } = "";

    /// <summary>The key that is shown.</summary>
    public string Term { get; protected set; } = "";

    public void SetTerm(string term)
    {
        Term = term;
        Localize();
    }

    public string GetTerm() => Term;

    public bool NeedChangeLocalize() => CurrLocalize != LocalizationManager.Instance.GetCurrentLocale();

    public abstract void Localize();

    protected override void OnEnabled()
    {
        if (NeedChangeLocalize())
            Localize();
    }
}

/// <summary>A text of the interface, set by a key or by code.</summary>
public sealed class LocalizeTextLabel : AbstractLocalize
{
    Label? label;

    public Label? TextComponent => label ??= Node.Get<Label>();

    /// <summary>Shows a text that is resolved already. An empty text is shown, a missing one ignored.</summary>
    public void SetText(string? str)
    {
        if (str is null)
            return;
        if (TextComponent is not { } text)
        {
            Log.Error($"'{Node}' has no text to show '{str}'.");
            return;
        }
        text.Key = null;
        text.Text = str;
        CurrLocalize = LocalizationManager.Instance.GetCurrentLocale();
    }

    /// <summary>Shows the text of <see cref="AbstractLocalize.Term"/>.</summary>
    public void SetText()
    {
        if (Term == "")
            return;
        var text = LocalizationManager.Instance.GetLocalizedString(Term);
        if (text == "")
            Log.Error($"'{Node}': the text '{Term}' is empty.");
        SetText(text);
    }

    public string GetText() => TextComponent?.Text ?? "";

    public void SetColor(Color color)
    {
        if (TextComponent is { } text)
            text.Color = color;
    }

    public override void Localize() => SetText();
}
