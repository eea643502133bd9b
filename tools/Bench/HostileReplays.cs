using System.Buffers.Binary;
using System.Diagnostics;
using System.IO.Compression;
using System.Numerics;
using Rewindle;
using Rewindle.Formatters;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.Storage;
using Rewindle.Storage.Streams;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Bench;

/// <summary>
/// Damages replay files in every way it can think of, loads them and plays what can still be played. Each must end in
/// an error or in a replay: never in a hang, a crash or a grab for memory.
/// </summary>
internal static class HostileReplays
{
    private const long MostBytes = 300 << 20;
    private const int BombSegments = 40, FilesToABomb = 500;
    private static readonly TimeSpan longest = TimeSpan.FromSeconds(2);
    private static readonly int[] extremes = [0, 1, -1, 255, 65535, int.MaxValue, int.MinValue, 0x7F800000, 0x7FC00000];
    private static int lastSeen = -1;
    private static int faults;

    public static int Run(Arguments arguments)
    {
        int count = (int)arguments.Number("count", 20000), first = (int)arguments.Number("first", 0), seed = (int)arguments.Number("seed", 1);
        int played = 0, file = first;
        Log.Least = LogLevel.Error;
        Log.Written += (_, text, _) => Blame(file, text);
        using var watchdog = new Timer(state => Stuck(ref file), null, longest * 5, longest * 5);
        var (packed, plain) = Record();
        byte[] bomb = ReplayFiles.Bomb(BombSegments);
        var errors = new SortedDictionary<string, int>();
        var slowest = TimeSpan.Zero;

        for (; file < first + count; file++)
        {
            var random = new Random(seed * 1_000_003 + file);
            bool isPlain = file % 8 == 0;
            byte[] bytes = file % FilesToABomb == 0 ? bomb
                : isPlain ? Damage(plain, random)
                : file % 8 == 1 ? Damage(packed, random)
                : ReplayFiles.Pack(plain, DamageInside(random));
            long start = Stopwatch.GetTimestamp();
            try
            {
                var level = isPlain && file % FilesToABomb != 0 ? CompressionLevel.NoCompression : CompressionLevel.Optimal;
                using var storage = ReplayStreamStorage.FromStream(new MemoryStream(bytes), blockCompressionLevel: level);
                if (random.Next(4) == 0) storage.LoadStreamCompletely();
                Play(storage, file);
                played++;
            }
            catch (Exception error)
            {
                string kind = error.GetType().Name;
                errors[kind] = errors.GetValueOrDefault(kind) + 1;
                if (error is NullReferenceException or IndexOutOfRangeException or OutOfMemoryException or InvalidCastException or ArgumentException)
                    Blame(file, error.ToString());
            }

            var took = Stopwatch.GetElapsedTime(start);
            if (took > slowest) slowest = took;
        }

        long mostBytes = Process.GetCurrentProcess().PeakWorkingSet64;
        Console.WriteLine($"{count} damaged replays: {played} could still be played, {count - played} ended in an error");
        foreach (var (kind, times) in errors) Console.WriteLine($"  {times,6} {kind}");
        Console.WriteLine($"slowest {slowest.TotalMilliseconds:F0} ms, most memory {mostBytes / 1048576.0:F0} MB, faults {faults}");
        return faults == 0 && slowest < longest && mostBytes < MostBytes ? 0 : 1;
    }

    private static void Blame(int file, string what)
    {
        if (++faults <= 10) Console.WriteLine($"replay {file}: {what}");
    }

    private static void Stuck(ref int file)
    {
        int now = Interlocked.Exchange(ref lastSeen, file);
        if (now != file) return;
        Console.WriteLine($"stuck at replay {file}");
        Environment.Exit(1);
    }

    /// <summary>A scene with something of everything, recorded for a while, as a file with packed blocks and one without.</summary>
    private static (byte[] Packed, byte[] Plain) Record()
    {
        var moves = new ClipText();
        moves.Read("Things", "clip \"Wave\" 1 loop\n0 aRf=90\n0.5 aRf=150\nclip \"Nod\" 1 loop\n0 aLf=0\n0.5 aLf=40");
        var clips = moves.Build();
        var controller = new AnimatorController("Things").With(ParameterType.Float, "x").With(ParameterType.Trigger, "wave");
        foreach (var layer in (AnimatorLayer[])[controller.AddLayer("Base Layer"), controller.AddLayer("Arms", weight: 0.5f)])
            foreach (string move in (string[])["Wave", "Nod"]) layer.Add(move, clips[move]);
        var face = new SkinnedModel("Face", static () => throw new InvalidOperationException("nobody draws it"))
        {
            Shapes = [new BlendShape("Smile", static p => p)],
        };
        SceneManager.Register(new SceneDefinition("Things", _ =>
        {
            for (int i = 0; i < 3; i++)
            {
                var thing = new SceneObject($"Thing {i}");
                thing.Add<ReplayObject>();
                thing.Add(new LineRenderer());
                thing.Add(new ParticleEmitter());
                thing.Add(new MeshRenderer { SharedMaterial = new Material("Paint") });
                thing.Add(new AudioSource());
                thing.Add(new Animator { Controller = controller });
                thing.Add(new Spinning());
                thing.Add(new ReplayAnimator { ReplayIK = ReplayIKFlags.Position | ReplayIKFlags.Rotation | ReplayIKFlags.Weights });
                thing.Add(new ReplayRiggedHumanoid());
                thing.Add(new ReplayAudio());
                thing.Add(new ReplayMaterial { ObservedRenderer = thing.Get<MeshRenderer>() });
                thing.Add(new ReplayRiggedGeneric { ObservedBones = [new SceneObject("Bone", thing.Transform).Transform] });
                thing.Add(new ReplayTransform());
                thing.Add(new SkinnedRenderer { Model = face });
                thing.Add(new ReplayBlendShape());
                var paint = thing.Get<MeshRenderer>()!;
                thing.Add(new ReplayMaterialChange { ObservedRenderer = paint, AvailableMaterials = [paint.SharedMaterial!] });
                thing.Add(new ReplayLineRenderer());
                thing.Add(new ReplayParticleSystem());
                thing.Add(new ReplayEnabledState());
                thing.Add(new ReplayParentChange());
            }
        }));
        Runtime.Start(seed: 1);
        SceneManager.Load("Things");
        Runtime.Step();
        using var storage = new ReplayMemoryStorage("Things");
        var recording = ReplayManager.BeginRecording(storage);
        for (int i = 0; i < 300; i++) Runtime.Step();
        recording.StopRecording();
        return (Write(CompressionLevel.Optimal), Write(CompressionLevel.NoCompression));

        byte[] Write(CompressionLevel level)
        {
            var stream = new MemoryStream();
            using var file = ReplayStreamStorage.FromStream(stream, blockCompressionLevel: level);
            storage.CopyTo(file);
            return stream.ToArray();
        }
    }

    private static void Play(ReplayStorage storage, int file)
    {
        using var playback = ReplayManager.BeginPlayback(storage, playbackOptions: new ReplayPlaybackOptions(PlaybackEndBehaviour.LoopPlayback));
        playback.PlaybackTimeScale = 4f;
        var animators = SceneManager.FindAll<Animator>();
        // Once it plays, the game must get through its frames whatever the recording holds.
        try
        {
            for (int i = 0; i < 8; i++)
            {
                playback.SeekPlaybackNormalized(i / 7f);
                Runtime.Step();
                foreach (var animator in animators) _ = animator.BoneMatrices;
            }

            playback.StopPlayback();
            Runtime.Step();
        }
        catch (Exception error)
        {
            Blame(file, $"a step failed: {error}");
        }
    }

    /// <summary>Damages one block or two, mostly of the snapshots.</summary>
    private static Func<byte[], int, byte[]> DamageInside(Random random)
    {
        int one = random.Next(9), other = random.Next(18);
        return (block, number) => number != one && number != other ? block : random.Next(2) == 0 ? Damage(block, random) : Poison(block, random);
    }

    /// <summary>Puts values that are no numbers, or beyond all measure, among the recorded ones.</summary>
    private static byte[] Poison(byte[] original, Random random)
    {
        byte[][] poisons =
        [
            [0x7F, 0xC0, 0, 0], [0x7F, 0x80, 0, 0], [0xFF, 0x80, 0, 0], [0x7F, 0x7F, 0xFF, 0xFF],
            [0x7E, 0], [0x7C, 0], [0xFC, 0], [0, 0, 0, 0, 0, 0, 0, 0],
        ];
        byte[] bytes = [.. original];
        for (int i = random.Next(1, 40); i > 0; i--)
        {
            byte[] poison = poisons[random.Next(poisons.Length)];
            if (bytes.Length > poison.Length) poison.CopyTo(bytes, random.Next(bytes.Length - poison.Length));
        }

        return bytes;
    }

    private static byte[] Damage(byte[] original, Random random)
    {
        var bytes = original.ToArray();
        if (bytes.Length < 40) return bytes[..random.Next(bytes.Length)];
        int place = random.Next(bytes.Length), other = random.Next(bytes.Length);
        switch (random.Next(7))
        {
            case 0:
                return bytes[..place];
            case 1:
                random.NextBytes(bytes.AsSpan(place, Math.Min(random.Next(64), bytes.Length - place)));
                return bytes;
            case 2:
                return [.. bytes.AsSpan(0, place), .. bytes.AsSpan(other)];
            case 3:
                bytes.AsSpan(Math.Min(place, other), Math.Abs(place - other) / 2).Clear();
                return bytes;
            case 4:
                // The header decides over everything else.
                BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4 + random.Next(27)), extremes[random.Next(extremes.Length)]);
                return bytes;
            case 5:
                for (int i = random.Next(1, 9); i > 0; i--) bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
                return bytes;
            default:
                BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(Math.Min(place, bytes.Length - 4)), extremes[random.Next(extremes.Length)]);
                return bytes;
        }
    }

    private sealed class Spinning : Component
    {
        protected override void OnUpdate()
        {
            float angle = (float)GameTime.Now * 2f + Owner.Id;
            Transform.SetPose(new Vector3(MathF.Sin(angle), 0f, MathF.Cos(angle)), Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle));
            var line = Get<LineRenderer>()!;
            if (line.Points.Count < 20) line.Points.Add(Transform.Position);
            // There is always something that is still taking over, and is recorded with it.
            if (GameTime.Frame % 40 == 0) Get<Animator>()!.CrossFade(GameTime.Frame % 80 == 0 ? "Wave" : "Nod", 0.5f);
        }
    }
}
