namespace Dwellory;

/// <summary>Calls others so that a failure of theirs is told and stops nobody else.</summary>
public static class Guard
{
    public static void Call(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Tell(action, error);
        }
    }

    public static void Call<T>(Action<T> action, T argument)
    {
        try
        {
            action(argument);
        }
        catch (Exception error)
        {
            Tell(action, error);
        }
    }

    static void Tell(Delegate action, Exception error) =>
        Log.Error($"{action.Method.DeclaringType?.Name}.{action.Method.Name} failed", error);
}
