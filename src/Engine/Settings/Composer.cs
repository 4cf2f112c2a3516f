using System.Numerics;

namespace Tolvane.Engine.Settings;

/// Places every part of a setting for one moment and one camera position.
public static class Composer
{
    /// Fills the list, back to front. The camera is the middle of the view, in world units from the setting's left end.
    public static void Compose(Setting setting, Vector2 camera, float time, bool inFront, List<PartQuad> into)
    {
        into.Clear();
        for (var i = 0; i < setting.Layers.Count; i++)
            if (setting.Layers[i].InFront == inFront) Add(setting.Layers[i], camera, time, into);
    }

    static void Add(SettingLayer layer, Vector2 camera, float time, List<PartQuad> into)
    {
        var shift = (camera - Setting.FirstView) * (1 - layer.Speed);
        if (layer.Mirror is not { } mirror)
        {
            AddParts(layer, Matrix3x2.CreateTranslation(shift), Vector4.One, camera - shift, time, into);
            return;
        }
        var below = new Matrix3x2(1, 0, 0, -mirror.Squash, shift.X, mirror.Line * (1 + mirror.Squash) + shift.Y);
        AddParts(mirror.Of, below, mirror.Tint, camera - shift, time, into);
    }

    static void AddParts(SettingLayer layer, in Matrix3x2 toWorld, Vector4 tint, Vector2 camera, float time, List<PartQuad> into)
    {
        for (var i = 0; i < layer.Parts.Count; i++)
        {
            var part = layer.Parts[i];
            for (var copy = 0; copy < part.Count; copy++)
            {
                var pose = new PartPose
                {
                    Position = part.Position + part.Step * copy, Scale = part.Scale, Turn = part.Turn, Light = part.Tint * tint,
                };
                Move(part, ref pose, copy, camera, time);
                if (pose.Light.W <= 0) continue;
                var place = Matrix3x2.CreateScale(pose.Scale / Setting.UnitsPerWorldUnit * new Vector2(1, -1))
                    * Matrix3x2.CreateRotation(pose.Turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(pose.Position);
                into.Add(new(part.Look, place * toWorld, pose.Light, part.Glows));
            }
        }
    }

    static void Move(SettingPart part, ref PartPose pose, int copy, Vector2 camera, float time)
    {
        // Neighbours of one kind must not move as one.
        var phase = pose.Position.X * 0.37f + pose.Position.Y * 0.61f;
        for (var i = 0; i < part.Motions.Count; i++) part.Motions[i].Apply(ref pose, time, phase, copy, part.Count, camera);
    }
}
