namespace Dwellory;

/// <summary>Something that happens at a moment of a cutscene, or over a stretch of it.</summary>
public abstract class CutsceneItem
{
    /// <summary>Seconds from the cutscene's beginning.</summary>
    public float Firetime { get; set; }

    /// <summary>0 for what happens at once.</summary>
    public float Duration { get; set; }

    /// <summary>The cutscene passes the item's time.</summary>
    /// <param name="actor">The object of its group's character; none for an item outside a group.</param>
    public abstract void Trigger(Node? actor);

    /// <summary>The cutscene stands within the item's stretch, from 0 to 1.</summary>
    public virtual void Show(Node? actor, float share) { }

    /// <summary>The cutscene goes back over the item.</summary>
    public virtual void Reverse(Node? actor) { }
}

/// <summary>The items of a cutscene that act on the character after which its object is named.</summary>
public sealed class ActorTrackGroup : Component
{
    public Node? Actor { get; set; }
}

/// <summary>Plays items in the order of their times. However far it moves at once, none is left out.</summary>
public sealed class Cutscene : Component
{
    readonly List<Entry> entries = [];

    /// <summary>Those that have begun and not ended.</summary>
    readonly List<Entry> running = [];

    Action? finished;

    /// <summary>Seconds that it still waits.</summary>
    float pause;

    /// <summary>How many of the entries have been triggered.</summary>
    int passed;

    public float Duration { get; set; }
    public bool IsLooping { get; set; }
    public bool IsPlaying { get; private set; }
    public float RunningTime { get; private set; }

    public void Add(CutsceneItem item, ActorTrackGroup? group)
    {
        entries.Insert(entries.FindLastIndex(known => known.Item.Firetime <= item.Firetime) + 1, new Entry(item, group));
        Duration = MathF.Max(Duration, item.Firetime + item.Duration);
    }

    /// <summary>Names what runs once, when this play is through or its object is hidden.</summary>
    public void WhenFinished(Action? handler) => finished = handler;

    /// <summary>Plays on from where it stands.</summary>
    public void Play()
    {
        IsPlaying = true;
        SetRunningTime(RunningTime);
    }

    /// <summary>Holds it where it stands for some seconds.</summary>
    public void Pause(float seconds) => pause = seconds;

    /// <summary>Goes back to the beginning and leaves everything as it is. Nobody is told.</summary>
    public void Stop()
    {
        (IsPlaying, finished) = (false, null);
        Rewind();
    }

    /// <summary>Lets all that is left happen at once.</summary>
    public void Skip()
    {
        SetRunningTime(Duration);
        Finish();
    }

    /// <summary>Goes to a moment: forwards through triggers, backwards through reverses.</summary>
    public void SetRunningTime(float time)
    {
        if (time < RunningTime)
        {
            for (; passed > 0 && entries[passed - 1] is var (item, _) && item.Firetime > time; passed--)
                item.Reverse(entries[passed - 1].Actor);
            running.Clear();
            running.AddRange(entries.Take(passed).Where(entry => entry.End > time));
        }
        while (passed < entries.Count && entries[passed].Item.Firetime <= time)
        {
            var entry = entries[passed++];
            ShowRunning(entry.Item.Firetime);
            entry.Item.Trigger(entry.Actor);
            running.Add(entry);
        }
        ShowRunning(time);
        RunningTime = time;
    }

    protected override void OnUpdate(float seconds)
    {
        pause -= seconds;
        if (!IsPlaying || pause > 0)
            return;
        SetRunningTime(MathF.Min(RunningTime + seconds, Duration));
        if (RunningTime < Duration)
            return;
        if (IsLooping)
            Rewind();
        else
            Finish();
    }

    protected override void OnDisabled() => Finish();

    void ShowRunning(float time)
    {
        for (var i = 0; i < running.Count; i++)
        {
            var entry = running[i];
            var isOver = time >= entry.End;
            if (isOver)
                running.RemoveAt(i--);
            entry.Item.Show(entry.Actor, isOver ? 1 : (time - entry.Item.Firetime) / entry.Item.Duration);
        }
    }

    void Finish()
    {
        var handler = finished;
        Stop();
        handler?.Invoke();
    }

    void Rewind()
    {
        (RunningTime, passed, pause) = (0, 0, 0);
        running.Clear();
    }

    readonly record struct Entry(CutsceneItem Item, ActorTrackGroup? Group)
    {
        public Node? Actor => Group?.Actor;
        public float End => Item.Firetime + Item.Duration;
    }
}
