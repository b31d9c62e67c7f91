/*
 * Carries texts as plain data, both rows that belong to a key and rows that hold one text in
 * several languages. Strings start empty instead of null, so a column that a row leaves out reads
 * as "". The classes with language columns pick one by a code, and they treat a code they don't
 * know differently.
 */
namespace Dwellory.Tables;

/// <summary>A text and its key.</summary>
public sealed class LocaleItemConfig
{
    public string Key { get; set; } = "";
    public Situation If { get; set; } // takes the place of the key's own text then
    public string Value { get; set; } = "";
}

/// <summary>A text that the server sends, in all its languages.</summary>
public sealed class AddedI18nConfig
{
    public string Key { get; set; } = "";
    public string En { get; set; } = "";
    public string De { get; set; } = "";
    public string Fr { get; set; } = "";
    public string Kr { get; set; } = "";
    public string Jp { get; set; } = "";
    public string Pt { get; set; } = "";
    public string Es { get; set; } = "";
    public string It { get; set; } = "";
    public string Id { get; set; } = "";
    public string Ru { get; set; } = "";
    public string Vi { get; set; } = "";
    public string Tr { get; set; } = "";
    public string Th { get; set; } = "";
    public string Nl { get; set; } = "";
    public string Zh { get; set; } = "";
    public string Zht { get; set; } = "";

    /// <summary>
    /// The codes are matched exactly, in lower case: "de" gives De, while "DE" or an unknown code
    /// gives En. Only the code decides, so a known language whose column is empty gives "" and not
    /// the English text.
    /// </summary>
    public string GetI18nString(string language) => language switch
    {
        "de" => De,
        "fr" => Fr,
        "kr" => Kr,
        "jp" => Jp,
        "pt" => Pt,
        "es" => Es,
        "it" => It,
        "id" => Id,
        "ru" => Ru,
        "vi" => Vi,
        "tr" => Tr,
        "th" => Th,
        "nl" => Nl,
        "zh" => Zh,
        "zht" => Zht,
        _ => En,
    };
}

/// <summary>Held for the format; server texts use AddedI18nConfig.</summary>
public sealed class SaleI18nConfig
{
    public string Key { get; set; } = "";
    public string Cn { get; set; } = "";
    public string En { get; set; } = "";
    public string De { get; set; } = "";
    public string Fr { get; set; } = "";
    public string Kr { get; set; } = "";
    public string Jp { get; set; } = "";

    /// <summary>
    /// English has its own case here, so an unknown code gives "" instead of English. Chinese goes
    /// by "cn", and "zh" finds nothing.
    /// </summary>
    public string GetI18nString(string language) => language switch
    {
        "cn" => Cn,
        "en" => En,
        "de" => De,
        "fr" => Fr,
        "kr" => Kr,
        "jp" => Jp,
        _ => "",
    };
}
