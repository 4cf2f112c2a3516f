using System.Buffers;
using System.IO.MemoryMappedFiles;

namespace Tolvane.Engine.Sound.Baking;

/// <summary>
/// The samples of a sound, which stay in their file, so that only the samples that are played take memory. They begin at the file's current
/// position.
/// </summary>
sealed unsafe class MappedSound : MemoryManager<short>
{
    readonly MemoryMappedViewAccessor view;
    readonly int length;

    public MappedSound(FileStream file, int length)
    {
        this.length = length;
        if (file.Position + length * sizeof(short) > file.Length) throw new EndOfStreamException();
        using var mapped = MemoryMappedFile.CreateFromFile(file, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
        view = mapped.CreateViewAccessor(file.Position, length * sizeof(short), MemoryMappedFileAccess.Read);
    }

    public override Span<short> GetSpan() =>
        new((byte*)view.SafeMemoryMappedViewHandle.DangerousGetHandle() + view.PointerOffset, length);

    public override MemoryHandle Pin(int elementIndex = 0) => throw new NotSupportedException();
    public override void Unpin() { }
    protected override void Dispose(bool disposing) => view.Dispose();
}
