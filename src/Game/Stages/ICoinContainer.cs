namespace Tolvane.Stages;

/// A battle that counts the gold picked up in it.
public interface ICoinContainer
{
    int coins { get; }
}
