using System.ComponentModel;
using System.Diagnostics;

namespace Dwellory.Content.Art;

/// <summary>The pictures and typefaces that come from npm packages: they are restored here and never committed.</summary>
static class NodePackages
{
    const string Pictures = "node_modules/@lobehub/fluent-emoji-3d/assets";
    const string Typeface = "node_modules/@expo-google-fonts/fredoka";

    /// <summary>Restores the packages when the lock file is newer than what is installed.</summary>
    public static void Restore(string source, Action<string>? tell)
    {
        var lockFile = Path.Combine(source, "package-lock.json");
        var installed = Path.Combine(source, "node_modules", ".package-lock.json");
        if (!File.Exists(lockFile) || File.GetLastWriteTimeUtc(installed) >= File.GetLastWriteTimeUtc(lockFile))
            return;
        tell?.Invoke("fetching pictures and typefaces");
        if (Run("npm", "ci --no-audit --no-fund --loglevel=error", source) is { } error)
            throw new ContentException(new Problem(
                lockFile, 1, $"The art packages can't be restored. {error}", "Install Node.js with npm and check the network."));
        File.SetLastWriteTimeUtc(installed, DateTime.UtcNow);
    }

    /// <summary>
    /// The file of an emoji picture. They are named by code points; "variant 16", which asks for a picture instead of
    /// a sign, is in some names and not in others.
    /// </summary>
    public static string? FindPicture(ContentBuild build, string emoji)
    {
        var codes = emoji.EnumerateRunes().Select(rune => rune.Value.ToString("x4")).ToList();
        IEnumerable<string>[] spellings = [codes, codes.Append("fe0f"), codes.Where(code => code != "fe0f")];
        return spellings.Select(name => build.File($"{Pictures}/{string.Join('-', name)}.webp")).FirstOrDefault(File.Exists);
    }

    public static string Font(ContentBuild build, string weight) => build.File($"{Typeface}/{weight}/Fredoka_{weight}.ttf");

    /// <summary>Returns what went wrong, if anything.</summary>
    static string? Run(string program, string arguments, string folder)
    {
        try
        {
            using var process = Process.Start(
                new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardError = true })!;
            var errors = process.StandardError.ReadToEnd();
            process.WaitForExit();
            return process.ExitCode == 0 ? null : errors.Trim();
        }
        catch (Win32Exception)
        {
            return $"There is no program {program}.";
        }
    }
}
