using Tolvane.Engine;
using Tolvane.Engine.Input;

namespace Tolvane.Content.DevScenes;

/// <summary>F2 pauses and resumes the fight. During this pause, F3 shows the next frame.</summary>
sealed class SlowMotion : Component
{
    bool isHeld;

    protected override void Update()
    {
        if (App.Input.WasPressed(Key.F2))
        {
            isHeld = !isHeld;
            App.Time.Scale = 1;
        }
        // The time scale is set again in every frame, because hits change it too.
        if (isHeld) App.Time.Scale = App.Input.WasPressed(Key.F3) ? 1 : 0;
    }
}
