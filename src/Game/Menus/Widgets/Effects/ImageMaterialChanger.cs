using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus.Widgets;

/// How an image is painted.
public readonly record struct ImageMaterial(Color Tint, Blend Blend = Blend.Normal);

/// Paints a set of images in another way, such as darkened while locked, and back.
public sealed class ImageMaterialChanger : Component
{
    public List<Image> targetImages = [];
    public ImageMaterial modifiedMaterial;

    List<ImageMaterial>? materials;

    protected override void Start() => Record();

    public void ModifyMaterial()
    {
        Record();
        foreach (var image in targetImages) Apply(image, modifiedMaterial);
    }

    public void ReturnMaterial()
    {
        var recorded = Record();
        for (var i = 0; i < targetImages.Count; i++) Apply(targetImages[i], recorded[i]);
    }

    /// Only once, also when an owner asks for the change before this has started.
    List<ImageMaterial> Record() => materials ??= targetImages.ConvertAll(static image => new ImageMaterial(image.color, image.blend));

    static void Apply(Image image, ImageMaterial material)
    {
        image.color = material.Tint;
        image.blend = material.Blend;
    }
}
