namespace Tolvane.Desktop.Tests;

public class CommandLineTests
{
    [Theory]
    [InlineData("--shot", "no/such/folder/a.png", "--shot: there is no folder")]
    [InlineData("--keys", "J", "--keys: 'J' is not")]
    [InlineData("--keys", "1 J 2", "--keys: '2' is not")]
    [InlineData("--keys", "soon J", "--keys: 'soon J' is not")]
    [InlineData("--keys", "1 +", "--keys: '1 +' is not")]
    [InlineData("--keys", "1 9999", "--keys: '1 9999' is not")]
    [InlineData("--keys", "1 @640", "--keys: '1 @640' is not")]
    [InlineData("--keys", "1 None", "--keys: '1 None' is not")]
    [InlineData("--clock", "tomorrow", "--clock 'tomorrow' is not")]
    [InlineData("--saved", "2", "--saved '2' is not")]
    [InlineData("--crop", "640x360+700+0", "--crop reaches beyond")]
    [InlineData("--ads", "late", "--ads 'late' is not")]
    public void What_cannot_be_done_is_refused_in_one_line(string option, string value, string answer) =>
        Assert.StartsWith(answer, Assert.Throws<FormatException>(() => CommandLine.Read([option, value])).Message);

    [Theory]
    [InlineData("--headless --shot a.png")]
    [InlineData("--headless --stage 1-1 --saved mid")]
    [InlineData("--balance --clock +3h")]
    public void An_option_that_would_be_ignored_is_refused(string words) =>
        Assert.Throws<FormatException>(() => CommandLine.Read(words.Split(' ')));

    [Theory]
    [InlineData("+3h", 180)]
    [InlineData("-1.5d", -2160)]
    [InlineData("45m", 45)]
    public void The_clock_is_moved_either_way(string shift, int minutes) =>
        Assert.Equal(TimeSpan.FromMinutes(minutes), CommandLine.Read(["--clock", shift]).ClockShift);
}
