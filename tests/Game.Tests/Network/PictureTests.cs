/*
 * Checks that pictures are fetched once, kept on disk and in memory, and fetched again when the
 * kept copy is no longer good. The host of the base class serves the files and notes each
 * question, so the number of questions tells whether the network was used. Callbacks write their
 * results into heard, which the tests wait for and compare. The last test fills the memory cache
 * directly and follows its size.
 */
using Game.Tests.Assets;

namespace Game.Tests.Network;

public sealed class PictureTests : InstalledGame
{
    const string Address = "http://localhost/pim.png";
    const int Megabyte = 1 << 20;

    readonly List<string> heard = [];

    static NetworkFileIOManager Pictures => NetworkFileIOManager.Instance;
    static FileMemoryCacheManager Memory => FileMemoryCacheManager.Instance;

    /// <summary>
    /// The status goes into the text because it tells the sources apart: a picture from memory
    /// comes with 0, one from the network or the disk with 200.
    /// </summary>
    NetworkFileIOManager.FileBytes Hear(string who) => (success, data, status) => heard.Add($"{who}: {success}, {data.Length}, {status}");

    [Fact]
    public void A_picture_is_fetched_once_for_all_who_ask_and_then_stays_in_memory()
    {
        host.Files["/pim.png"] = new byte[7];
        Pictures.GetFileBytesWithUrl(Address, Hear("first"));
        // Asking without a callback is allowed and joins the running fetch, so the host still gets
        // one question.
        Pictures.GetFileBytesWithUrl(Address, null);
        Pictures.GetFileBytesWithUrl(Address, Hear("second"));
        PlayUntil(() => heard.Count == 2);
        // By now the picture is in memory, so it is returned by the call itself and the callback
        // hears it too.
        Assert.Equal(7, Pictures.GetFileBytesWithUrl(Address, Hear("third"))!.Length);

        Assert.Equal(["first: True, 7, 200", "second: True, 7, 200", "third: True, 7, 0"], heard);
        Assert.Single(host.Questions);
    }

    [Fact]
    public void A_picture_survives_a_restart_until_its_time_is_over_or_its_file_is_damaged()
    {
        host.Files["/pim.png"] = new byte[7];
        Show("first");
        Restart();
        Show("second");
        Assert.Single(host.Questions);

        var file = Assert.Single(Directory.GetFiles(Path.Combine(Machine.DataFolder, "pictures")));
        // The file's write time holds the moment until which the picture is good. One second in
        // the past makes it stale, and the host is asked a second time.
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddSeconds(-1));
        Restart();
        Show("third");
        Assert.Equal(2, host.Questions.Count);

        // Writing the file sets a new time, so the old one is put back. That leaves the single
        // changed bit as the reason for the third question.
        var until = File.GetLastWriteTimeUtc(file);
        var kept = File.ReadAllBytes(file);
        kept[^3] ^= 1;
        File.WriteAllBytes(file, kept);
        File.SetLastWriteTimeUtc(file, until);
        Restart();
        Show("fourth");
        Assert.Equal(3, host.Questions.Count);

        void Show(string who)
        {
            Pictures.GetFileBytesWithUrl(Address, Hear(who));
            PlayUntil(() => heard.Contains($"{who}: True, 7, 200"));
        }
    }

    [Fact]
    public void Nobody_is_told_who_has_gone_and_errors_are_not_kept()
    {
        Pictures.GetFileBytesWithUrl(Address, Hear("gone"));
        Pictures.RemoveGetFileBytesResponse(Address);
        Pictures.GetFileBytesWithUrl(Address + "2", Hear("early"));
        PlayUntil(() => heard.Count == 1);
        // The same address was refused with 404 before. Status 0 now shows that the error was not
        // kept and the host was tried again.
        host.IsAway = true;
        Pictures.GetFileBytesWithUrl(Address + "2", Hear("late"));
        PlayUntil(() => heard.Count == 2);

        Assert.Equal(["early: False, 0, 404", "late: False, 0, 0"], heard);
    }

    [Fact]
    public void Memory_is_limited_and_gives_up_what_was_not_used_for_longest()
    {
        for (var i = 0; i < 12; i++)
            Memory.AddDataToMemoryCache($"{i}", new byte[4 * Megabyte]);
        // Twelve pictures of 4 megabytes fill 48. Reading "0" makes it recently used, so "1" is
        // now the one unused for longest.
        Memory.GetDataFromMemoryCache("0");
        Memory.AddDataToMemoryCache("last", new byte[3 * Megabyte]);
        Memory.AddDataToMemoryCache("large", new byte[5 * Megabyte]);
        Memory.AddDataToMemoryCache("2", new byte[1]);

        Assert.NotNull(Memory.GetDataFromMemoryCache("0"));
        Assert.Null(Memory.GetDataFromMemoryCache("1"));
        Assert.Null(Memory.GetDataFromMemoryCache("large"));
        // Adding 3 to the 48 megabytes pushes out "1" and leaves 47. The 5 megabytes of "large"
        // are not taken and push nothing out. Replacing "2" gives back its 4 megabytes and adds 1
        // byte, which makes 43 megabytes and 1 byte.
        Assert.Equal(43 * Megabyte + 1, Memory.CurrentMemoryCacheSize);
    }
}
