using EntryMode = Dwellory.LevelRushActivityModel.MainUIEntryMode;

namespace Dwellory;

/// <summary>
/// How far an activity has come, on the windows before and after a level. Its template is made of the part "LevelBadge".
/// </summary>
public abstract class LevelBadge : Component
{
    protected const string Exchange = "Schedule_exchange";

    protected EntryMode m_EntryMode;
    protected int m_LevelId;

    /// <summary>It shows what the level just won has added, and takes no tap.</summary>
    public bool IsLevelComplete { get; set; }

    /// <summary>In milliseconds. The badge goes with the last second, unless it tells of a win.</summary>
    protected abstract long TimeLeft { get; }

    protected Slider Bar => this.Part<Slider>("Root/ProgressBar");
    protected Animator AnimationExchange => this.Part<Animator>("");

    public static T? Create<T>(string template, Node group) where T : Component, new() =>
        ResourcesManager.Instance.LoadResource<Template>(template)?.Create(group).Add<T>();

    /// <summary>Tells the badge on which window it stands, and for which level.</summary>
    public void SetData(EntryMode entryMode, int levelId) =>
        (m_EntryMode, m_LevelId, IsLevelComplete) = (entryMode, levelId, entryMode == EntryMode.GameOverUI);

    protected abstract void OnClicked();

    protected void ShowProgress(float progress, string text)
    {
        Bar.Value = progress;
        this.Part<LocalizeTextLabel>("Root/ProgressBar/Text").SetText(text);
    }

    /// <summary>Closes the start window on which the badge stands.</summary>
    protected void CloseHost() => Node.GetAbove<UIWindow>()?.Close();

    protected override void OnCreated()
    {
        this.Bind("Root", () =>
        {
            if (!IsLevelComplete)
                OnClicked();
        });
        this.Follow(ShowTime);
    }

    void ShowTime()
    {
        this.Part<LocalizeTextLabel>("Root/TimerText").SetText(CountdownText.Of(TimeLeft));
        Node.Active = IsLevelComplete || TimeLeft > 0;
    }
}
