namespace Tolvane.Engine.Outside;

/// Something that takes the screen away from the game, as a full-screen ad does on a phone. See `App.Cover`.
public interface ICover
{
    /// Called in place of each frame.
    void Advance(float seconds);
}
