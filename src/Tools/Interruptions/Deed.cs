using Dwellory.Server;

namespace Dwellory.Tools;

/// <summary>Something that a player does and that decides something.</summary>
/// <param name="Prepare">Brings a new home to just before it.</param>
/// <param name="Play">Does it by real taps, and comes home.</param>
/// <param name="IsDecided">The player has seen the outcome: no orderly end may take it back.</param>
sealed partial record Deed(string Name, Action Prepare, Action Play, Func<bool> IsDecided)
{
    /// <summary>The stories and guides that the player has not been told yet. Without any, none plays.</summary>
    public int[] News { get; init; } = [];

    /// <summary>What the player goes on with by himself, once he has taken what the home offers.</summary>
    public Action GoesOn { get; init; } = static () => { };

    /// <summary>Parts of the names of fields that chance fills: there it counts that something has come, not how much.</summary>
    public string[] Chance { get; init; } = [];

    /// <summary>The windows that tell the outcome. It counts as told when the player has closed one of them.</summary>
    public Type[] Words { get; init; } = [];

    /// <summary>How long the player has lived here before.</summary>
    public TimeSpan Stay { get; init; }

    /// <summary>How long the player stays away.</summary>
    public TimeSpan Absence { get; init; }

    /// <summary>Changes the server's options, such as the day of its calendar.</summary>
    public Func<ServerOptions, ServerOptions> Configure { get; init; } = static options => options;

    public static readonly Deed[] All = [.. CookingDeeds, .. HomeDeeds, .. WheelDeeds, .. EventDeeds, .. StoreDeeds];

    /// <summary>Lets the tutorial play for somebody who knows all the rest of it.</summary>
    public void BeginTutorial()
    {
        Tutorial.IsSkipped = News.Length == 0;
        if (Tutorial.IsSkipped)
            return;
        foreach (var story in Config.Stories.StoryConfigDict.Keys.Except(News))
            GameMain.App.StoryMgr.SaveStoryToFinished(story);
        foreach (var guide in Config.Tables.WorldGuides.GuideSteps.Keys.Except(News))
            GameMain.App.WorldGuideMgr.FinishGuide(guide);
    }

    static bool IsOpen<T>() where T : UIWindow => UIManager.Instance.GetOpenWindow<T>() is not null;
}
