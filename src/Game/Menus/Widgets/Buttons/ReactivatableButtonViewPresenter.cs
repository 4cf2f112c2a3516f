using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus.Widgets;

public sealed class ReactivatableButtonViewPresenter : Component
{
    public Image cooldownLayerImage = null!;
    public Text? costTxt;
    public SceneNode inactiveObject = null!;
    public SceneNode activeObject = null!;
}
