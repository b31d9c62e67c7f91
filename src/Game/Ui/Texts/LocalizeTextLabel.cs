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

    [NotUsed] public string GetTerm() => Term;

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
    const string OwnMaterial = "Material";

    Label? label;

    /// <summary>The look that the label has in each language, such as "Outline"; empty for one that keeps its template's.</summary>
    public string m_Matrial { get; set; } = "";

    /// <summary>Shows a text that is resolved already. An empty text is shown, a missing one ignored.</summary>
    public void SetText(string? str)
    {
        if (str is null)
            return;
        if (GetTextComponent() is not { } text)
        {
            Log.Error($"'{Node}' has no text to show '{str}'.");
            return;
        }
        text.Text = str;
        if (!NeedChangeLocalize())
            return;
        SetFont();
        CurrLocalize = LocalizationManager.Instance.GetCurrentLocale();
    }

    public void SetText(int number) => SetText(Utils.FormatNumber(number));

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

    public Label? GetTextComponent() => label ??= Node.Get<Label>();
    public string GetText() => GetTextComponent()?.Text ?? "";

    /// <summary>Makes the frame around the text as wide as its words.</summary>
    /// <param name="widest">The frame's width in its template.</param>
    public void FitFrame(Node frame, float widest)
    {
        var (outer, words) = (frame.WithRect(), Node.WithRect());
        outer.Width = widest;
        outer.Width -= Math.Max(0, words.Width - MathF.Ceiling(GetTextComponent()?.Measure(words.Width).X ?? words.Width));
    }

    /// <summary>Outlines have the colour of the text's style, whatever is asked for here.</summary>
    [NotUsed] public void SetEffectColor(Color color) { }

    [NotUsed]
    public void SetColor(Color color)
    {
        if (GetTextComponent() is { } text)
            text.Color = color;
    }

    public override void Localize() => SetText();

    /// <summary>Gives the label the typeface and the look of the player's language.</summary>
    public void SetFont()
    {
        if (m_Matrial != "")
            LocalizeFont();
        LocalizeMaterial();
    }

    public void LocalizeFont()
    {
        if (GetTextComponent() is { } text)
            text.Font = LocalizationManager.Instance.GetLocaleFont();
    }

    public void LocalizeMaterial()
    {
        if (m_Matrial is "" or OwnMaterial || GetTextComponent() is not { } text)
            return;
        if (LocalizationManager.Instance.GetLocaleMaterial(m_Matrial) is { } style)
            text.Style = style;
        else
            Log.Error($"{Node.Name}  ######  {m_Matrial}");
    }
}
