namespace Dwellory.Content.Audio;

/// <summary>Plays one song and stores it under the folder of its own name, as the game fetches music piece by piece.</summary>
sealed class MusicMaker(string score) : IContentMaker
{
    const float Loud = -19, HighestPeak = 0.85f, Quality = 0.35f;

    readonly string song = Path.GetFileNameWithoutExtension(score);

    // Raise it when the same score sounds different.
    public string Version => "3";

    public string Name => $"music {song}";

    public void Make(ContentBuild build)
    {
        var sheet = ContentXml.Load(build.File(score));
        var clip = new Song(sheet).Play();
        Loudness.Set(clip, Loudness.OfMusic(clip), Loud + sheet.Number("volume", 0), HighestPeak);
        build.Add($"Audios/BGM/{(string?)sheet.Attribute("folder") ?? song}/{song}.ogg", OggFile.Write(clip, Quality));
    }
}
