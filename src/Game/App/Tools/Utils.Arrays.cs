namespace TorvikSDK;

public static partial class Utils
{
    public static T? ArrayFind<T>(T[]? array, Predicate<T> condition) => Array.Find(array ?? [], condition);
    public static int ArrayFindIndex<T>(T[]? array, Predicate<T> condition) => Array.FindIndex(array ?? [], condition);
    public static T[] ArrayAdd<T>(T[]? array, T item) => [.. array ?? [], item];
    public static string ArrayToString<T>(T[]? array) => string.Join(',', array ?? []);
}
