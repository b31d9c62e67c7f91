/*
 * Checks each settings file and adds it to the built-in content, the plugins' one enciphered and
 * as text, the others byte for byte. A file with broken JSON is reported, and the loop goes on to
 * the next.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Dwellory.Content;

/// <summary>Puts the settings where the game reads them before anything else.</summary>
sealed class SettingsMaker : IContentMaker
{
    const string PluginsConfig = "PluginsConfig";

    public string Name => "settings";

    public void Make(ContentBuild build)
    {
        foreach (var file in build.Files("settings", "*.json"))
        {
            var text = File.ReadAllBytes(file);
            try
            {
                // Parsed only to find errors; the bytes read above are what is passed on.
                using var _ = JsonDocument.Parse(text);
                if (Path.GetFileNameWithoutExtension(file) == PluginsConfig)
                    build.AddBuiltIn($"{PluginsConfig}.txt", Encipher(text, build));
                else
                    build.AddBuiltIn($"Settings/{Path.GetFileName(file)}", text);
            }
            catch (JsonException error)
            {
                // JsonException counts lines from zero, the report from one: LineNumber 4 is shown
                // as 5.
                build.Report(file, (int)(error.LineNumber ?? 0) + 1, "The settings are no valid JSON.", "Correct the text at this place.");
            }
        }
    }

    /// <summary>The key ships with the game, so the cipher hides nothing: no secret belongs into that file.</summary>
    static byte[] Encipher(byte[] text, ContentBuild build)
    {
        using var settings = JsonDocument.Parse(File.ReadAllBytes(build.File("settings/ConfigurationController.json")));
        using var aes = Aes.Create();
        // AES takes a key of 16, 24 or 32 bytes, so the setting must have such a length in UTF-8.
        aes.Key = Encoding.UTF8.GetBytes(settings.RootElement.GetProperty("PluginsConfigKey").GetString()!);
        return Encoding.ASCII.GetBytes(Convert.ToBase64String(aes.EncryptEcb(text, PaddingMode.PKCS7)));
    }
}
