using Tolvane.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using static Tolvane.Combat.WeaknessTriangle;

namespace Tolvane.Content.Growth;

/// A brawler's own sign, lit at the top, with the element that it beats at the right and the one that beats it at the left.
/// Each arrow leads to the loser.
sealed class ElementTriangle : Component
{
    static readonly Element[] Elements = [Element.ROCK, Element.PAPER, Element.SCISSORS];

    public Image own = null!, loser = null!, winner = null!;

    public static SceneNode Build()
    {
        var triangle = new ElementTriangle();
        return Ui.Box("triangle", 84, 80).With(triangle).Holding(
            Ui.PictureSlot().At(19, -8, 46, 46).Named("own").Bind(out triangle.own),
            Other().At(55, 50, 28, 28).Bind(out triangle.loser),
            Other().At(1, 50, 28, 28).Bind(out triangle.winner),
            Arrow(62, 28, degrees: -60), Arrow(33, 55, degrees: 180), Arrow(4, 28, degrees: 60));
    }

    static SceneNode Other() => Ui.PictureSlot().Set<Image>(static image => image.color = image.color.WithOpacity(0.65f));
    static SceneNode Arrow(float x, float y, float degrees) => Ui.Sign("right", 18).At(x, y).Turned(degrees);

    /// The profile shows only the own sign.
    protected override void LateUpdate()
    {
        foreach (var element in Elements)
        {
            if (own.picture != GetIcon(element)) continue;
            winner.picture = GetIcon(GetElementWeakness(element));
            loser.picture = GetIcon(GetElementWeakness(GetElementWeakness(element)));
        }
    }
}
