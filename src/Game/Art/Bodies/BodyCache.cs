using System.Runtime.InteropServices;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Art.Bodies;

/// <summary>Keeps the finished body on the disk. A file of another build of the game doesn't count; a lost one costs a second.</summary>
internal static class BodyCache
{
    private static string File => Path.Combine(DataFolder.Cache, "person.mesh");

    /// <summary>Changes with every change of the code that models the body.</summary>
    private static Guid Build => typeof(BodyCache).Module.ModuleVersionId;

    public static BodyMesh[]? TryRead()
    {
        try
        {
            using var reader = new BinaryReader(System.IO.File.OpenRead(File));
            if (new Guid(reader.ReadBytes(16)) != Build) return null;
            var levels = new BodyMesh[reader.ReadInt32()];
            for (int i = 0; i < levels.Length; i++) levels[i] = Read(reader);
            return levels;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }

    public static void Write(BodyMesh[] levels)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(File)!);
            string unfinished = $"{File}.{Environment.ProcessId}";
            using (var writer = new BinaryWriter(System.IO.File.Create(unfinished)))
            {
                writer.Write(Build.ToByteArray());
                writer.Write(levels.Length);
                foreach (var level in levels) Write(writer, level);
            }

            System.IO.File.Move(unfinished, File, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The body could not be kept for the next start: {error.Message}");
        }
    }

    private static BodyMesh Read(BinaryReader reader) => new(ReadArray<BodyVertex>(reader), ReadArray<int>(reader));

    private static T[] ReadArray<T>(BinaryReader reader) where T : unmanaged
    {
        var values = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }

    private static void Write(BinaryWriter writer, BodyMesh body)
    {
        writer.Write(body.Corners.Length);
        writer.Write(MemoryMarshal.AsBytes(body.Corners.AsSpan()));
        writer.Write(body.Triangles.Length);
        writer.Write(MemoryMarshal.AsBytes(body.Triangles.AsSpan()));
    }
}
