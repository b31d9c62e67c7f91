/*
 * Treats a null array as an empty one, so searches give default or -1, adding gives one element,
 * and joining gives an empty text.
 */
namespace TorvikSDK;

public static partial class Utils
{
    [NotUsed] public static T? ArrayFind<T>(T[]? array, Predicate<T> condition) => Array.Find(array ?? [], condition);
    [NotUsed] public static int ArrayFindIndex<T>(T[]? array, Predicate<T> condition) => Array.FindIndex(array ?? [], condition);
    [NotUsed] public static T[] ArrayAdd<T>(T[]? array, T item) => [.. array ?? [], item];
    [NotUsed] public static string ArrayToString<T>(T[]? array) => string.Join(',', array ?? []);
}
