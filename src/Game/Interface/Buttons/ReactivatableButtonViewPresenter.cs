using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Interface;

public sealed class ReactivatableButtonViewPresenter : Component
{
    public Image cooldownLayerImage = null!;
    public SceneNode inactiveObject = null!;
    public SceneNode activeObject = null!;

    // Not used by the game itself

    public Text? costTxt;
}
