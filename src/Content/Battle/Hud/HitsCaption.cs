using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// The combo counter's caption, singular for one hit. It is enabled anew at every hit.
sealed class HitsCaption : Component
{
    public Text count = null!;

    protected override void OnEnable() => Get<Text>().Term = count.Content == "1" ? "HIT" : "HITS";
}
