/*
 * Plays timed subtitles from a resource until the parser has no block left for the elapsed time.
 * Begin swaps the roles of two labels at each new block, fading the old text out while the new one
 * fades in.
 */
namespace Dwellory;

/// <summary>Shows the film's subtitles on two labels in turn, so that one fades into the next.</summary>
public sealed class CGSubtitleDisplayer(Label text, Label text2)
{
    public const string SubtitlePath = "Export/CG/CGSubtitle";

    const float FadeTime = 0.3f;

    public async Task Begin()
    {
        var (shown, spare) = (text, text2);
        foreach (var label in (Label[])[shown, spare])
            (label.Text, label.Node.Alpha, label.Node.Active) = ("", 0, true);

        var subtitles = CGSubtitleParser.FromResource(SubtitlePath);
        // Time is measured from this one start, so the waits for fades don't add up and push later
        // subtitles back.
        var start = Time.RealNow;
        SubtitleBlock? current = null;
        while (subtitles.GetForTime((float)(Time.RealNow - start)) is { } block)
        {
            if (block != current)
            {
                (current, shown, spare) = (block, spare, shown);
                shown.Text = block.Text.TrimEnd().ReplaceLineEndings("\n");
                _ = FadeTextOut(spare);
                // The fade-out is not awaited, so the new text starts after 0.1 of its 0.3 seconds
                // and the two overlap.
                await Wait.RealSeconds(FadeTime / 3);
                await FadeTextIn(shown);
            }
            await Wait.Frame;
        }
        // Both fades last equally long, so awaiting the second is enough before the labels are
        // hidden.
        _ = FadeTextOut(shown);
        await FadeTextOut(spare);
        shown.Node.Active = spare.Node.Active = false;
    }

    static Tween FadeTextIn(Label label) => Fade(label.Node, 1, Ease.SineIn);
    static Tween FadeTextOut(Label label) => Fade(label.Node, 0, Ease.SineOut);
    static Tween Fade(Node label, float alpha, Ease ease) => label.FadeTo(alpha, FadeTime).With(ease).InRealTime();
}
