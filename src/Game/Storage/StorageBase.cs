using System.Text.Json;

namespace TorvikSDK;

/// <summary>
/// A record of the player's save. Each public property is a saved field, and its name with a small first letter is its
/// JSON key. Keys, types and order are a format that stored saves and the server rely on.
/// </summary>
public abstract class StorageBase : ISaved
{
    /// <summary>Stores a value; one that differs from the stored one counts as a change of the save.</summary>
    protected static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        StorageManager.Instance.LocalVersion++;
    }

    /// <summary>Like <see cref="Set"/>, and a change is written on the next frame.</summary>
    protected static void SetNow<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        Set(ref field, value);
        StorageManager.Instance.SyncForce = true;
    }

    /// <summary>Empties the record in place: each field through its setter.</summary>
    public void Clear()
    {
        foreach (var field in SavedField.Of(GetType()).Values)
            field.Clear(this);
    }

    void ISaved.Write(Utf8JsonWriter json, bool withNulls)
    {
        json.WriteStartObject();
        foreach (var (key, field) in SavedField.Of(GetType()))
            SaveText.WriteMember(json, key, field.Get(this), withNulls);
        json.WriteEndObject();
    }

    void ISaved.ForEachTime(Func<Countdown, Countdown> change)
    {
        foreach (var field in SavedField.Of(GetType()).Values)
            field.ForEachTime(this, change);
    }

    void ISaved.Read(ref Utf8JsonReader json)
    {
        var fields = SavedField.Of(GetType());
        SaveText.Enter(ref json, JsonTokenType.StartObject);
        while (SaveText.NextMember(ref json, out var key))
            if (fields.TryGetValue(key, out var field))
                field.Read(this, ref json);
            else
                json.Skip();
    }
}
