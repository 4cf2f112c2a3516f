using System.Diagnostics;

namespace Tolvane.Desktop;

/// Keeps frames apart: sixty a second at most, evenly, and asleep in between. A display that shows sixty by itself leads.
sealed class Pace
{
    public const double Frame = 1 / 60.0;

    /// What goes on behind other windows moves just often enough to keep its clocks.
    public const double Background = 0.1;

    /// No sleep is shorter, and hardly any is more exact.
    const double Tick = 0.001;

    /// Frames that differ by less from a sixtieth were meant to be one.
    const double Unevenness = 0.003;

    readonly Stopwatch watch = Stopwatch.StartNew();
    double due, counted;

    /// Until the next frame is due. One that comes too early by less than a tick makes up for it later, so that the average is right.
    public void Rest(double interval)
    {
        due += interval;
        var early = due - watch.Elapsed.TotalSeconds;
        if (early < Tick) due -= early;
        else Thread.Sleep((int)Math.Min(early / Tick, interval / Tick));
    }

    /// The time since the last call, as a frame should count it: small delays of the machine would show as jerks, though no time is
    /// lost or won.
    public double Count()
    {
        var behind = watch.Elapsed.TotalSeconds - counted;
        var frame = Math.Abs(behind - Frame) < Unevenness ? Frame : behind;
        counted += frame;
        return frame;
    }
}
