using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolvane.Engine.Drawing;

/// One corner of a quad, laid out as the graphics card reads it. The tint is premultiplied.
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, uint tint, Vector2 texture)
{
    public Vector2 Position = position;
    public uint Tint = tint;
    public Vector2 Texture = texture;
}

/// Erase takes away as much of what is there as the picture covers.
public enum Blend : byte { Normal, Add, Multiply, Erase }
