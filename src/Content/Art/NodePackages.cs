using System.ComponentModel;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Dwellory.Content.Art;

/// <summary>The pictures and typefaces that come from npm packages: they are restored here and never committed.</summary>
static partial class NodePackages
{
    const string Pictures = "node_modules/@lobehub/fluent-emoji-3d/assets";
    const string Typeface = "node_modules/@expo-google-fonts/fredoka";

    /// <summary>Fetches the packages anew when the lock file names others than are there, or when anything of them is missing.</summary>
    public static void Restore(string source, Action<string>? tell)
    {
        var (lockFile, folder) = (Path.Combine(source, "package-lock.json"), Path.Combine(source, "node_modules"));
        var receipt = Path.Combine(folder, ".receipt");
        if (!File.Exists(lockFile) || (File.Exists(receipt) && File.ReadAllText(receipt) == Describe(lockFile, folder)))
            return;
        tell?.Invoke("fetching pictures and typefaces");
        // Licences are among the packages for development, which NODE_ENV=production would leave out.
        if (Run("npm", "ci --include=dev --prefer-offline --no-audit --no-fund --loglevel=error", source) is { } error)
            throw new ContentException(new Problem(lockFile, 1, $"The art packages can't be fetched. {error}", "Then build again."));
        File.WriteAllText(receipt, Describe(lockFile, folder));
    }

    /// <summary>What the lock file says, and how much is there.</summary>
    static string Describe(string lockFile, string folder)
    {
        var sizes = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(static file => file.Name != ".receipt").Select(static file => file.Length).ToList();
        return $"{Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(lockFile)))} {sizes.Count} {sizes.Sum()}";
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

    /// <summary>Returns what went wrong and what to do, if anything.</summary>
    static string? Run(string program, string arguments, string folder)
    {
        try
        {
            using var process = Process.Start(
                new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardError = true })!;
            var errors = process.StandardError.ReadToEnd();
            process.WaitForExit();
            return process.ExitCode == 0 ? null : NpmCode().Match(errors).Groups[1].Value switch
            {
                "ENOSPC" => "The disk is full: make room.",
                "EAI_AGAIN" or "ENOTFOUND" or "ECONNREFUSED" or "ECONNRESET" or "ETIMEDOUT" or "ENETUNREACH" =>
                    "There is no way to the network: connect the computer.",
                _ => errors.Trim(),
            };
        }
        catch (Win32Exception)
        {
            return $"There is no program {program}: install Node.js.";
        }
    }

    [GeneratedRegex(@"npm \S+ code (\w+)")]
    private static partial Regex NpmCode();
}
