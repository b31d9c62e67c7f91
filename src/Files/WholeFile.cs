using System.Collections.Concurrent;

namespace Dwellory;

/// <summary>
/// Files that are replaced as a whole: whenever the program is killed, the old or the new one stands there. Windows keeps a file as
/// it is while somebody reads it. So what this program reads for long is opened here, in a way that keeps nobody off, and each
/// access waits a moment for other programs, such as virus scanners and backups.
/// </summary>
public static class WholeFile
{
    /// <summary>How Windows says that somebody else holds a file: access is denied; it is shared, locked or mapped otherwise.</summary>
    static readonly int[] held = [.. new[] { 5, 32, 33, 1224 }.Select(static code => unchecked((int)0x80070000) | code)];

    static readonly TimeSpan patience = TimeSpan.FromSeconds(2), pause = TimeSpan.FromMilliseconds(20);

    /// <summary>One for each file: two threads that make the same one would write into each other's half.</summary>
    static readonly ConcurrentDictionary<string, Lock> locks = [];

    public static byte[] Read(string file) => Wait(() => File.ReadAllBytes(file));

    /// <summary>Opens a file to read it. Whoever replaces or deletes it meanwhile can do so: the reader goes on with the old one.</summary>
    public static FileStream Open(string file) =>
        Wait(() => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));

    /// <param name="isPrivate">Only the owner can read it.</param>
    public static void Write(string file, ReadOnlyMemory<byte> content, bool isPrivate = true) => Make(file, next =>
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrivate && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var stream = new FileStream(next, options);
        stream.Write(content.Span);
        stream.Flush(flushToDisk: true);
    });

    /// <summary>Has a file made beside its place and puts it there once it is whole.</summary>
    /// <param name="make">Writes a file of the name that it gets.</param>
    /// <param name="isRead">Somebody may be reading the one that stands there.</param>
    public static void Make(string file, Action<string> make, bool isRead = false)
    {
        Wait(() => Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!)); // one of its name may just be leaving
        lock (LockOf(file))
        {
            var next = file + ".new";
            Release(next); // a program that was killed may have left one that can't be written
            try
            {
                make(next);
                if (isRead)
                    Replace(next, file);
                else
                    Move(next, file);
            }
            catch
            {
                TryDelete(next); // on a full disk it takes the room that others need
                throw;
            }
        }
    }

    /// <summary>Gives a file another name, in the place of whatever bears it. On Windows nobody may be reading that.</summary>
    public static void Move(string file, string to) => Wait(() =>
    {
        Release(to);
        File.Move(file, to, overwrite: true);
    });

    /// <summary>Puts a file in the place of one that somebody may be reading, who goes on with the old one.</summary>
    public static void Replace(string file, string old)
    {
        // Only Windows needs the old one out of the way first: elsewhere one of them always stands there.
        if (OperatingSystem.IsWindows())
            Delete(old);
        Move(file, old);
    }

    /// <summary>Keeps a damaged file under another name, which it returns.</summary>
    public static string PutAside(string file)
    {
        var aside = file + ".damaged";
        Move(file, aside);
        return aside;
    }

    /// <summary>Deletes a file, if there is one. Its name is free at once, even while somebody reads it.</summary>
    public static void Delete(string file) => Wait(() =>
    {
        lock (LockOf(file))
        {
            Release(file);
            // Windows keeps the name until the last reader is gone, but lets the file have another one.
            var leaving = file;
            if (OperatingSystem.IsWindows() && File.Exists(file))
                File.Move(file, leaving = $"{file}.{Path.GetRandomFileName()}");
            File.Delete(leaving);
        }
    });

    /// <summary>
    /// Nobody can write to a file that is marked as read-only, and on Windows nobody can replace or delete it. A copy bears the mark of
    /// what it was made of.
    /// </summary>
    static void Release(string file)
    {
        if (File.Exists(file) && File.GetAttributes(file).HasFlag(FileAttributes.ReadOnly))
            File.SetAttributes(file, FileAttributes.Normal);
    }

    /// <summary>Deletes a file if the disk allows it.</summary>
    public static void TryDelete(string file)
    {
        try
        {
            Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It only takes room.
        }
    }

    static Lock LockOf(string file) => locks.GetOrAdd(Path.GetFullPath(file), static _ => new());

    static void Wait(Action access) => Wait(() =>
    {
        access();
        return true;
    });

    internal static T Wait<T>(Func<T> access)
    {
        for (var left = OperatingSystem.IsWindows() ? patience / pause : 0; ; left--)
            try
            {
                return access();
            }
            catch (Exception error) when (left > 0 && held.Contains(error.HResult))
            {
                Thread.Sleep(pause);
            }
    }
}
