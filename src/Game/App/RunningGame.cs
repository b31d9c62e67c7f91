namespace Dwellory;

/// <summary>
/// What the game keeps outside of its scene while the program runs. Each start has a new one, so nobody puts anything back.
/// The features read it under their own names.
/// </summary>
/// <param name="launch">What happens on the launch screen in place of the launch.</param>
sealed class RunningGame(Func<Task>? launch = null)
{
    public static RunningGame Current => Surroundings.Current.Game;

    public Func<Task>? Launch => launch;

    public GameApp App { get; set; } = null!;
    public bool IsLaunched { get; set; }
    public LocalizationManager Texts { get; } = new();
    public FirebaseState Firebase { get; } = new();
    public ChangeableConfig ChangeableConfig { get; } = new();
    public UserDataMoudule? UserData { get; set; }
    public JobModule? Jobs { get; set; }
    public GameTables Tables { get; set; } = new(new AssetTexts());

    /// <summary>What a server has sent for <see cref="LiveConfig"/>.</summary>
    public Dictionary<Type, object> LiveTables { get; } = [];

    public bool IsChoosingProgress { get; set; }

    /// <summary>So many <see cref="Dues"/> could not be told to their end: they wait for the next homecoming.</summary>
    public int KeptDues { get; set; }

    /// <summary>Tables that are read out of the game's assets.</summary>
    sealed class AssetTexts : ITableTexts
    {
        public string? Read(string path) => GameAssets.Find<string>(path);

        public string? Replacement(string key, string shipped) => ChangeableConfig.Instance.AddChangeableConfig(key, shipped);
    }
}
