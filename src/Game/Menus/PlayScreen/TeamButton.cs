using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Menus;

/// The partner beside the brawler button; it opens the team screen. Shown once a second brawler is owned, except where one is lent.
public sealed class TeamButton : Component
{
    public FigureImage portrait = null!;
    public SceneNode emptyMark = null!;

    public void Show(CharacterSelectData? partner, bool isPlayedAlone)
    {
        Node.IsActive = !isPlayedAlone && CharacterManager.instance.characters.Count(static brawler => brawler.CanBeChosen) > 1;
        portrait.figure = partner?.figure ?? "";
        emptyMark.IsActive = partner == null;
    }

    public void OnClick()
    {
        TeamSelectManager.ShowMenu();
        TeamSelectManager.instance!.SetSelectingCharacter(TeamLoadout.PartnerPlace);
    }
}
