using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// Something that is shown for counts within a range, ends included.
public readonly record struct RangeBasedObject(int min, int max, SceneNode Object)
{
    public bool IsWithingRange(int range) => range >= min && range <= max;
}

/// Counts the combo on the screen and praises it at its end.
public sealed class ComboDisplay : Component
{
    public Text txtComboCount = null!, txtComboText = null!;

    /// Pops up each time it is switched on.
    public SceneNode animationObject = null!;
    public float hideDelay = 0.5f;
    public float flavorTextHideDelay = 0.6f;
    public RangeBasedObject[] flavorTexts = [];

    int currentCombo, previousCombo;

    protected override void Update()
    {
        if (ComboManager.CurrentCombo == currentCombo) return;
        currentCombo = ComboManager.CurrentCombo;
        OnComboCountChange();
    }

    void OnComboCountChange()
    {
        if (currentCombo <= 0)
        {
            Hide();
            StartRoutine(ShowFlavorText());
            return;
        }
        StopRoutines(StartFade);
        SetOpacity(1);
        animationObject.IsActive = false;
        txtComboCount.Content = currentCombo.ToString(System.Globalization.CultureInfo.InvariantCulture);
        animationObject.IsActive = true;
        previousCombo = currentCombo;
    }

    public void Hide() => StartRoutine(StartFade());

    IEnumerator<Wait> StartFade()
    {
        for (var elapsed = 0f; elapsed < hideDelay; elapsed += Time.Delta)
        {
            SetOpacity((hideDelay - elapsed) / hideDelay);
            yield return Wait.EndOfFrame;
        }
        animationObject.IsActive = false;
    }

    void SetOpacity(float alpha)
    {
        txtComboCount.color = txtComboCount.color.WithOpacity(alpha);
        txtComboText.color = txtComboText.color.WithOpacity(alpha);
    }

    IEnumerator<Wait> ShowFlavorText()
    {
        var index = DetermineFlavorText(previousCombo);
        if (index < 0) yield break;
        var word = flavorTexts[index].Object;
        word.IsActive = true;
        yield return Wait.Seconds(flavorTextHideDelay);
        word.IsActive = false;
    }

    /// Of ranges that overlap the last one counts.
    public int DetermineFlavorText(int current) => Array.FindLastIndex(flavorTexts, text => text.IsWithingRange(current));
}

/// The damage of a burst so far, and words for it.
public sealed class BurstComboDisplay : Component
{
    public Text countText = null!;
    public RangeBasedObject[] flavorTexts = [];

    public void ShowBurstDamage(int current, int previous)
    {
        if (current <= 0) return;
        countText.Node.IsActive = false;
        countText.Content = current.ToString(System.Globalization.CultureInfo.InvariantCulture);
        countText.Node.IsActive = true;
        foreach (var word in flavorTexts)
        {
            if (!word.IsWithingRange(current)) word.Object.IsActive = false;
            else if (!word.IsWithingRange(previous)) word.Object.IsActive = true;
        }
    }

    public void OnEnd()
    {
        countText.Node.IsActive = false;
        foreach (var word in flavorTexts) word.Object.IsActive = false;
    }
}
