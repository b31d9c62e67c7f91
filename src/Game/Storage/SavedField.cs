/*
 * Maps the public properties of a record class to JSON keys and gives StorageBase access to their
 * values. Of builds the map by reflection once per class and keeps it. Reading and time changes
 * write to the backing field and count nothing, while Clear uses the setter and does count.
 */
using System.Reflection;
using System.Text.Json;

namespace TorvikSDK;

/// <summary>One field of a record class. Reading and writing go around its setter, so they count no change.</summary>
sealed class SavedField
{
    static readonly Dictionary<Type, OrderedDictionary<string, SavedField>> known = [];

    readonly PropertyInfo property;
    readonly FieldInfo store;

    SavedField(PropertyInfo property)
    {
        this.property = property;
        // This is the name that the compiler gives an auto-property's field. A public property
        // without one would leave null here and fail at first use.
        store = property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)!;
    }

    /// <summary>The fields of a record class by their JSON keys, in the order in which they are declared.</summary>
    public static OrderedDictionary<string, SavedField> Of(Type record)
    {
        if (known.TryGetValue(record, out var fields))
            return fields;
        fields = [];
        // Reflection promises no order; metadata tokens follow the declarations.
        foreach (var property in record.GetProperties().OrderBy(p => p.MetadataToken))
            fields.Add(char.ToLowerInvariant(property.Name[0]) + property.Name[1..], new SavedField(property));
        return known[record] = fields;
    }

    public object? Get(StorageBase record) => store.GetValue(record);

    public void Read(StorageBase record, ref Utf8JsonReader json)
    {
        // Parts are filled in place, so references to them stay valid.
        if (store.GetValue(record) is ISaved part)
            part.Read(ref json);
        else
            store.SetValue(record, SaveText.ReadValue(ref json, store.FieldType));
    }

    public void ForEachTime(StorageBase record, Func<Countdown, Countdown> change)
    {
        // For a part, WithTimes returns the same object, so storing it again changes nothing.
        if (store.FieldType == typeof(Countdown) || store.GetValue(record) is ISaved)
            store.SetValue(record, SaveText.WithTimes(store.GetValue(record), change));
    }

    public void Clear(StorageBase record)
    {
        // Parts are get-only and must be emptied from inside. Other values go through the setter:
        // a count of 5 becomes 0 and raises LocalVersion, while a 0 stays uncounted.
        if (store.GetValue(record) is ISaved part)
            part.Clear();
        else
            property.SetValue(record, store.FieldType == typeof(string) ? "" : Activator.CreateInstance(store.FieldType));
    }
}
