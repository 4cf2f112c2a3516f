namespace Tolvane.Engine.Sound.Baking;

/// A processing stage of a tone: envelope, filter, distortion or echo.
abstract class Shaper
{
    protected const int Rate = Samples.Rate;

    /// Curves are sampled at this interval, which is inaudible.
    protected const int Block = 16;

    public abstract void Apply(Span<float> sound, float noteSeconds);

    public static Shaper Parse(string word, Words words) => word switch
    {
        "hit" => new Hit(words.Seconds("the attack of hit"), words.Seconds("the time to silence")),
        "hold" => new Hold(words.Seconds("the attack of hold"), words.Skip("note") ? null : words.Seconds("how long to hold, or 'note'"),
            words.Seconds("the release")),
        "lp" or "hp" or "bp" => new Filter(word[0], words.Curve($"the frequency of {word}"), words.NextIsNumber ? words.Number("the peak") : 0.707f),
        "drive" => new Drive(words.Curve("how hard to drive")),
        "gain" => new Gain(words.Curve("the gain in decibels")),
        "shake" => new Shake(words.Curve("shakes a second"), words.Number("depth from 0 to 1")),
        "echo" => new Echo(words.Seconds("the time of the echo"), words.Number("its part from 0 to 1")),
        "vowel" => new Vowel(words.Next("vowels such as uao"), words.Seconds("the time from vowel to vowel"), words.Number("the size of the throat")),
        _ => throw Words.Unexpected(word, "at times vary wide ring soft vibrato fm partials hit hold lp hp bp drive gain shake echo or vowel"),
    };
}
