namespace Dwellory.Content.Audio;

/// <summary>Plays the short sounds of one score, "audio/effects/{theme}.xml".</summary>
sealed class EffectMaker(string score) : IContentMaker
{
    /// <summary>As loud as the loudest moment of an ordinary effect is; each says with "volume" how far it is from that.</summary>
    const float Loud = -17;

    const float HighestPeak = 0.7f, Quality = 0.3f;

    // Raise it when the same score sounds different.
    public string Version => "3";

    public string Name => $"effects {Path.GetFileNameWithoutExtension(score)}";

    public void Make(ContentBuild build)
    {
        foreach (var effect in ContentXml.Load(build.File(score)).Elements())
        {
            var clip = new Effect(effect).Play();
            Loudness.Set(clip, Loudness.OfEffect(clip), Loud + effect.Number("volume", 0), HighestPeak);
            build.Add($"Audios/Sound/{effect.Need("name")}.ogg", OggFile.Write(clip, Quality));
        }
    }
}
