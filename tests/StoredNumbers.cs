namespace Dwellory.Tests;

/// <summary>Finds the times that a stored type keeps in another way than as a countdown.</summary>
static class StoredNumbers
{
    /// <summary>
    /// All 64-bit numbers and dates in a type and its parts, each as "Type.Property". Nothing smaller holds a time in
    /// milliseconds.
    /// </summary>
    public static SortedSet<string> In(params IEnumerable<Type> roots)
    {
        SortedSet<string> found = new(StringComparer.Ordinal);
        HashSet<Type> seen = [];
        foreach (var root in roots)
            Look(root);
        return found;

        void Look(Type type)
        {
            foreach (var part in type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments())
                Look(part);
            var isOurs = type.Assembly.FullName!.StartsWith("Dwellory", StringComparison.Ordinal);
            if (!isOurs || type.IsGenericType || type == typeof(Tables.Countdown) || !seen.Add(type))
                return;
            foreach (var property in type.GetProperties().Where(property => property.CanRead && property.DeclaringType == type))
                if (IsNumber(property.PropertyType))
                    found.Add($"{type.Name}.{property.Name}");
                else
                    Look(property.PropertyType);
        }

        static bool IsNumber(Type type) => ((Type[])[type, .. type.GetGenericArguments()]).Any(static part =>
            part == typeof(long) || part == typeof(ulong) || part == typeof(double)
            || part == typeof(DateTime) || part == typeof(DateTimeOffset));
    }
}
