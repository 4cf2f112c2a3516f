using Tolvane.Progression;

namespace Tolvane.Modes;

/// What a brawler's button needs of the buffet.
public interface IBuffetPicker
{
    void SetSelectedCharacter(CharacterSelectData brawler);
}
