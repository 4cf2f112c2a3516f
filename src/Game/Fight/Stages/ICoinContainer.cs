namespace Tolvane.Fight.Stages;

/// <summary>A battle that counts the gold picked up in it.</summary>
public interface ICoinContainer
{
    int coins { get; }
}
