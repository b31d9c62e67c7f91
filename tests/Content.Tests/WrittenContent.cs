namespace Dwellory.Content.Tests;

/// <summary>A content folder that a test writes itself, and one for what is made of it.</summary>
public abstract class WrittenContent : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("content").FullName;

    protected string Source => Path.Combine(root, "source");
    protected string Output => Path.Combine(root, "output");

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Directory.Delete(root, recursive: true);
    }

    protected void Write(string path, string text)
    {
        var file = Path.Combine(Source, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
