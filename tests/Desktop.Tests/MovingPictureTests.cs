using SkiaSharp;

namespace Tolvane.Desktop.Tests;

public class MovingPictureTests
{
    [Fact]
    public void A_saved_animation_plays_its_pictures_in_order()
    {
        SKColor[] colours = [SKColors.Red, SKColors.Lime, SKColors.Blue];
        using var sheet = new SKBitmap(640, 359, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var moving = new AnimatedWebP(new(sheet.Width, sheet.Height), interval: 1 / 12.0);
        foreach (var colour in colours)
        {
            sheet.Erase(colour);
            moving.Add(sheet);
        }
        using var file = new MemoryStream();
        moving.Save(file);

        using var codec = SKCodec.Create(new SKMemoryStream(file.ToArray()));
        Assert.Equal((640, 359, -1), (codec.Info.Width, codec.Info.Height, codec.RepetitionCount));
        Assert.Equal([83, 83, 83], codec.FrameInfo.Select(static frame => frame.Duration));
        for (var i = 0; i < colours.Length; i++)
        {
            using var frame = new SKBitmap(codec.Info);
            Assert.Equal(SKCodecResult.Success, codec.GetPixels(codec.Info, frame.GetPixels(), new(i)));
            Assert.Equal(colours[i].Hue, frame.GetPixel(639, 358).Hue, tolerance: 5);
        }
    }
}
