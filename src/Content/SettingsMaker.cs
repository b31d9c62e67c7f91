using System.Text.Json;

namespace Dwellory.Content;

/// <summary>Puts the settings where the game reads them before anything else.</summary>
sealed class SettingsMaker : IContentMaker
{
    public string Name => "settings";

    public void Make(ContentBuild build)
    {
        foreach (var file in build.Files("settings", "*.json"))
        {
            var text = File.ReadAllBytes(file);
            try
            {
                using var _ = JsonDocument.Parse(text);
                build.AddBuiltIn($"Settings/{Path.GetFileName(file)}", text);
            }
            catch (JsonException error)
            {
                build.Report(file, (int)(error.LineNumber ?? 0) + 1, "The settings are no valid JSON.", "Correct the text at this place.");
            }
        }
    }
}
