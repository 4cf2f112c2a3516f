using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Stages;

namespace Tolvane.Roguelite;

/// Keeps the drawings of the section that is played and of the next one. Those of a whole run would fill a phone.
sealed class SectionArt(Section[] sections, Func<Section, IEnumerable<SceneNode>> contentOf)
{
    /// How far the view reaches beyond the ends of a section's floor.
    const float Beside = 3.1f;

    readonly Artwork[][] artOf = [.. sections.Select(section => ArtOf(section, contentOf(section)))];

    int played = -1;

    static Artwork[] ArtOf(Section section, IEnumerable<SceneNode> content)
    {
        var floors = section.areas.Select(static area => area.bounds.GetBounds()).ToArray();
        var (left, right) = (floors.Min(static floor => floor.Min.X), floors.Max(static floor => floor.Max.X));
        return App.Current.State<ArtLibrary>().ArtOf(content, left - Beside, right + Beside);
    }

    /// Later sections are baked now, so that their drawings come from the disk when it is their turn.
    public void Prepare(int first)
    {
        foreach (var artwork in artOf[(first + 1)..].SelectMany(static art => art)) artwork.Expect();
        Keep(first);
    }

    /// Once a frame.
    public void Follow()
    {
        var active = Array.IndexOf(sections, Section.activeSection);
        if (active >= 0) Keep(active);
    }

    void Keep(int section)
    {
        var isNew = section != played;
        if (played >= 0 && isNew)
            foreach (var artwork in artOf[played]) artwork.Release();
        played = section;
        Need(artOf[section], isNew);
        if (section + 1 < artOf.Length) Need(artOf[section + 1], isNew);
    }

    /// What somebody released since then, as the portrait of a boss that was introduced, stays away.
    static void Need(Artwork[] art, bool isNew)
    {
        foreach (var artwork in art)
            if (isNew || !artwork.IsDone) artwork.Need();
    }
}
