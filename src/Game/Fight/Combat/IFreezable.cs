namespace Tolvane.Fight.Combat;

public interface IFreezable
{
    void Freeze(float duration);
    void Freeze();
    void ThawImmediate();
    void Thaw(float minusDuration);
}
