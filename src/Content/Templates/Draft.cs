using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>An object of a template while it is being written.</summary>
sealed class Draft(string kind, string name)
{
    public string Name => name;
    public int Samples { get; init; }
    public List<TemplateSetting> Settings { get; } = [];
    public List<Draft> Children { get; } = [];

    public void Set(string word, string text) => Settings.Add(new TemplateSetting(TemplateWord.Find(word)!, [], text));
    public void Set(string word, params float[] numbers) => Settings.Add(new TemplateSetting(TemplateWord.Find(word)!, numbers));

    /// <summary>
    /// Adds a child. When its name is a path, what stands above it and is missing is made along, as large as its parent.
    /// </summary>
    public void Add(string[] above, Draft child)
    {
        var at = this;
        foreach (var step in above)
        {
            var next = at.Children.Find(known => known.Name == step);
            if (next is null)
            {
                at.Children.Add(next = new Draft("Group", step));
                next.Set("place", 0, 0, 1, 1, 0.5f, 0.5f, 0, 0, 0, 0);
            }
            at = next;
        }
        at.Children.Add(child);
    }

    public TemplateNode Finish() =>
        new(TemplateKind.Find(kind)!, name, [.. Settings], [.. Children.Select(child => child.Finish())], Samples);
}
