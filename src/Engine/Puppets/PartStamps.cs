using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Puppets;

/// The pictures of one part: its colours, its white shape, and that shape grown by the width of the ink line.
/// The seam is the grown shape without the end that flows into the body; empty for most parts. The tip is the far end.
public readonly record struct PartStamps(Stamp Fill, Stamp White, Stamp Ink, Stamp Seam, Vector2 Tip);
