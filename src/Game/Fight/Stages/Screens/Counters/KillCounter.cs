using Tolvane.Engine;
using Tolvane.Fight.Combat;
using Tolvane.Fight.Enemies;

namespace Tolvane.Fight.Stages.Screens;

/// <summary>Counts the enemies that have died in this battle.</summary>
public sealed class KillCounter : Component
{
    public static KillCounter instance => App.Current.RequiredSingleton<KillCounter>();

    public int killCount { get; set; }

    protected override void Awake()
    {
        BecomeSingleton<KillCounter>();
        Subscribe<CharacterDeathEvent>(death =>
        {
            if (death.Character is Enemy) killCount++;
        });
    }
}
