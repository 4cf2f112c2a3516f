using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Content.Overworld;

/// All stages of a chapter at one difficulty. Each shows who waits there; the last one takes the room that is left in its row.
static class StageBoard
{
    public const float Width = 682, Height = 2 * CardHeight + Gap;
    const int Columns = 3;
    const float CardWidth = 222, CardHeight = 208, Gap = 8;

    public static SceneNode Build(IReadOnlyList<StageInfo> stages, StageInfo.Difficulty difficulty, MapGuide guide) =>
        Ui.Box($"{difficulty} stages", Width, Height).At(0, 0).Hidden().Holding(stages.Select((stage, i) =>
        {
            var x = i % Columns * (CardWidth + Gap);
            var width = i == stages.Count - 1 ? Width - x : CardWidth;
            return Card(new() { stage = stage, difficulty = difficulty }, width, guide).At(x, i / Columns * (CardHeight + Gap));
        }));

    static SceneNode Card(StageCard card, float width, MapGuide guide)
    {
        var isOpen = card.IsOpen;
        var tone = !isOpen ? Look.QuietTone : card.difficulty == StageInfo.Difficulty.HARD ? Look.HotTone
            : card.Stars > 0 ? Look.TealTone : Look.VioletTone;
        var face = Catalogue.Layouts.First(layout => layout.Name == card.stage.id).Face;
        var level = card.stage.GetLevelInfoOfDifficulty(card.difficulty).level;
        return Ui.Slab(tone.Matte, 5, Look.SoftSlant).Named(card.stage.id).Sized(width, CardHeight).With(card)
            .Clickable(() => guide.Choose(card))
            .Holding(
                Ui.Dots(Look.Ink.Fade(0.2f), slant: Look.SoftSlant).At(10, 80, width - 28, 74),
                Ui.Portrait(face, 0.8f, 15, motion: "bust").At(10, 5, width - 16, CardHeight - 59).Set<FigureImage>(foe =>
                {
                    // Only a boss has this skin; without it he would look like the brawler.
                    foe.skin = "boss";
                    foe.facesLeft = true;
                    foe.isKnown = isOpen;
                }),
                Ui.Slab(Look.InkTone, 0, Look.SoftSlant).At(4, CardHeight - 55, width - 23.5f, 51),
                Ui.Title("", 36, Across.Left, isOpen ? Look.Words : Look.Quiet).Plain(card.stage.id).At(16, CardHeight - 55, 90, 50),
                isOpen ? Ui.Tag("LEVEL_SHORT_FORMAT", Look.InkTone, 84, 28).Format(level).At(8, CardHeight - 82) : null,
                isOpen ? Stars(card.Stars).At(width - 124, CardHeight - 47, 96, 34) : Ui.Sign("lock", 40).At(width - 72, CardHeight - 51),
                Ui.Sign("down", 48).At(width - 62, -18).With(new Motion { keepsHopping = true }).Hidden().Bind(out card.mark));
    }

    static SceneNode Stars(int earned) => Ui.Row(-2, Enumerable.Range(0, 3).Select(i => Ui.Sign(i < earned ? "star" : "starEmpty", 32)));
}
