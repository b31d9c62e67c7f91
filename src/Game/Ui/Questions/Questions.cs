namespace Dwellory;

/// <summary>How a question ended.</summary>
public enum Answer
{
    /// <summary>Its owner or its scene went before the player had answered.</summary>
    Dismissed,

    OK,
    Cancel,

    /// <summary>The player closed the window without choosing.</summary>
    Closed,
}

/// <summary>
/// Asks the player one question after another, in the common confirm window. A question waits until the screen is free
/// (<see cref="UIRoot.IsFree"/>). Only what has the screen may ask at once: the player's own tap or key, and curtains that
/// can't open without an answer.
/// </summary>
public sealed class Questions : Manager<Questions>
{
    // The second half of a double tap must not answer the next question.
    const double SecondsBetween = 0.4;

    readonly List<Question> waiting = [];
    Question? asked;
    NoticeController window = null!;
    double nextAt;

    /// <param name="owner">Who needs the answer; null for the scene in which the question shows.</param>
    sealed class Question(NoticeUIData data, Component? owner)
    {
        public NoticeUIData Data { get; set; } = data;
        public Component? Owner => owner;

        /// <summary>The player's own tap or key has brought it up.</summary>
        public bool IsOwn { get; set; }

        public Signal Ended { get; } = new();
        public Answer Answer { get; set; }
    }

    /// <summary>
    /// Asks, and goes on when the question has ended: answered, or dismissed with its owner or, without one, with its scene.
    /// </summary>
    /// <param name="owner">A window or screen; <see cref="UIRoot"/> for what even a change of scene must not dismiss.</param>
    public static async Task<Answer> Ask(NoticeUIData data, Component? owner = null)
    {
        var question = Instance.Add(data, owner);
        try
        {
            await question.Ended;
            return question.Answer;
        }
        finally
        {
            // The flow that waited for the answer may have been ended.
            Instance.Withdraw(question);
        }
    }

    /// <summary>Asks without waiting for the end: the question's callbacks say what an answer does.</summary>
    public static void Tell(NoticeUIData data, Component? owner = null) => Instance.Add(data, owner);

    Question Add(NoticeUIData data, Component? owner)
    {
        Settle();
        // Ten files that fail for want of room are one notice.
        var question = waiting.Append(asked).OfType<Question>()
            .FirstOrDefault(other => other.Owner == owner && other.Data.SaysTheSameAs(data));
        if (question is null)
            waiting.Add(question = new Question(data, owner));
        question.Data = data;
        question.IsOwn |= Pointer.IsDelivering;
        ShowNext();
        return question;
    }

    protected override void OnUpdate(float seconds)
    {
        if (waiting.Count == 0 && asked is null)
            return;
        foreach (var question in waiting.FindAll(static question => question.Owner is { IsAlive: false } || question.Data.Holds?.Invoke() == false))
            End(question, Answer.Dismissed);
        Settle();
        ShowNext();
    }

    /// <summary>Looks what has become of the question that was asked last.</summary>
    void Settle()
    {
        if (asked is not { } question)
            return;
        if (!window.IsAlive)
        {
            nextAt = Time.RealNow + SecondsBetween;
            End(question, window.Given ?? Answer.Dismissed);
        }
        else if (question.Owner is { IsAlive: false })
            Withdraw(question);
        else if (!window.IsWindowOpened)
        {
            // A window that fills the screen has hidden it: it comes again, on top.
            asked = null;
            waiting.Insert(0, question);
            window.Close();
        }
    }

    void ShowNext()
    {
        if (Time.RealNow < nextAt || asked is not null || (waiting.Find(static question => question.IsOwn) ?? waiting.Find(MayShow)) is not { } next
            || UIManager.Instance.OpenWindow<NoticeController>() is not { } opened)
            return;
        waiting.Remove(next);
        (asked, window) = (next, opened);
        window.SetData(next.Data);
        window.mClearExcept = next.Owner is not null;
    }

    static bool MayShow(Question question) =>
        UIRoot.Instance.IsFree || question.Owner?.Node.IsUnder(UIRoot.Instance.mUILoadingRoot) == true;

    void Withdraw(Question question)
    {
        if (asked == question)
            window.Close();
        End(question, Answer.Dismissed);
    }

    void End(Question question, Answer answer)
    {
        waiting.Remove(question);
        if (asked == question)
            asked = null;
        if (question.Ended.IsDone)
            return;
        question.Answer = answer;
        question.Ended.Finish();
    }
}
