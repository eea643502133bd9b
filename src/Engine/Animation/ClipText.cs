using System.Globalization;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// Reads motions written as text:
/// <code>
/// # a comment
/// pose stand: aLo=9 aRo=9 kL=6 kR=6
/// clip "Slide Tackle" 1.35
/// 0.00 @stand pitch=10          a time in seconds, then only the channels that have a key there
/// 0.28! lRf=26 kR=5             reached at speed
/// 0.50 x4/0.6 aRf=80            four keys, 0.6 seconds apart
/// 0.80 x4/0.6~ aRf=40           the same, every other one mirrored
/// 1.20 hold nod=10              all that moved before stays as it was at its last key
/// 1.35 ~stand                   a pose mirrored
/// clip "Other Foot" mirrors "Slide Tackle"
/// </code>
/// After its length a clip may be a <c>loop</c>, or a <c>stride</c>: a loop of which only the left side is written, and
/// the right side does the same half a cycle later. In a <c>planted</c> clip the body moves so that the standing foot stays.
/// </summary>
public sealed class ClipText
{
    private readonly Dictionary<string, string> poses = [];
    private readonly Dictionary<string, Draft> drafts = [];
    private string source = "";
    private int line;

    /// <summary>Reads one text after another; later ones may use the poses of earlier ones.</summary>
    public void Read(string name, string text)
    {
        source = name;
        line = 0;
        Draft? draft = null;
        foreach (string raw in text.Split('\n'))
        {
            line++;
            string content = raw.Split('#')[0].Trim();
            if (content.Length == 0) continue;
            if (content.StartsWith("pose ", StringComparison.Ordinal)) ReadPose(content[5..]);
            else if (content.StartsWith("clip ", StringComparison.Ordinal)) draft = ReadHeading(content[5..]);
            else if (draft is null or { IsMirrored: true }) throw Error("a key outside a clip");
            else ReadKeys(draft, content);
        }
    }

    public Dictionary<string, Clip> Build() => drafts.ToDictionary(static pair => pair.Key, static pair => pair.Value.Build());

    private void ReadPose(string content)
    {
        int colon = content.IndexOf(':');
        if (colon < 0) throw Error("a pose without a colon after its name");
        string values = content[(colon + 1)..];
        ReadValues(values, mirrored: false, []);
        poses[content[..colon].Trim()] = values;
    }

    private Draft ReadHeading(string content)
    {
        string[] parts = content.Split('"');
        if (parts.Length is not (3 or 5) || parts[0].Trim() != "") throw Error("a clip needs its name in double quotes");
        string name = parts[1], rest = parts[2].Trim();
        Draft draft;
        if (rest == "mirrors" && parts.Length == 5)
        {
            if (!drafts.TryGetValue(parts[3], out var original)) throw Error($"no clip '{parts[3]}' to mirror");
            draft = original.Mirror(name);
        }
        else
        {
            string[] words = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length is not (1 or 2)) throw Error("a clip needs a length, and 'loop', 'stride' or 'planted' if it is one");
            string kind = words.Length == 2 ? words[1] : "";
            if (kind is not ("" or "loop" or "stride" or "planted")) throw Error($"'{kind}' is neither 'loop' nor 'stride' nor 'planted'");
            float length = Number(words[0]);
            if (length <= 0f) throw Error("a clip must last longer than 0");
            draft = new Draft(name, length, kind is "loop" or "stride", kind == "stride", kind == "planted");
        }

        if (!drafts.TryAdd(name, draft)) throw Error($"a second clip '{name}'");
        return draft;
    }

    private void ReadKeys(Draft draft, string content)
    {
        string[] words = content.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
        bool sharp = words[0].EndsWith('!');
        float time = Number(sharp ? words[0][..^1] : words[0]);
        string values = content[words[0].Length..];

        int times = 1;
        float every = 0f;
        bool alternates = false;
        if (words.Length > 1 && words[1][0] == 'x' && words[1].Split('/') is [var count, var period] && int.TryParse(count[1..], out times))
        {
            values = words.Length > 2 ? words[2] : "";
            alternates = period.EndsWith('~');
            every = Number(alternates ? period[..^1] : period);
        }

        bool holds = words.Length > 1 && words[1] == "hold";
        if (holds) values = words.Length > 2 ? words[2] : "";
        for (int i = 0; i < times; i++)
        {
            float at = time + i * every;
            if (at < 0f || at > draft.Length + 0.0005f) throw Error($"a key at {at} in a clip of {draft.Length} seconds");
            if (draft.Loops && at > draft.Length - 0.0005f) throw Error("a key at the end of a loop, which is its start");
            var keys = new Dictionary<Channel, float>();
            if (holds) draft.AddLast(at, keys);
            ReadValues(values, alternates && i % 2 == 1, keys);
            foreach (var (channel, value) in keys) draft.Set(channel, new Key(at, value, sharp));
        }
    }

    private void ReadValues(string text, bool mirrored, Dictionary<Channel, float> into)
    {
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word[0] is '@' or '~')
            {
                if (!poses.TryGetValue(word[1..], out string? pose)) throw Error($"no pose '{word[1..]}'");
                ReadValues(pose, mirrored ^ word[0] == '~', into);
                continue;
            }

            int sign = word.IndexOf('=');
            if (sign < 0 || !Enum.TryParse(word[..sign], out Channel channel) || !Enum.IsDefined(channel) || char.IsAsciiDigit(word[0]))
                throw Error($"'{word}' is no channel with a value");
            float value = Number(word[(sign + 1)..]);
            if (mirrored) into[Channels.Twin(channel)] = value * Channels.MirrorSign(channel);
            else into[channel] = value;
        }
    }

    private float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number : throw Error($"'{text}' is no number");

    private FormatException Error(string what) => new($"{source}, line {line}: {what}.");

    /// <summary>A clip while its keys are being gathered.</summary>
    private sealed class Draft(string name, float length, bool loops, bool strides, bool planted)
    {
        private readonly List<Key>[] keys = [.. Enumerable.Range(0, Channels.Count).Select(static _ => new List<Key>())];

        public float Length => length;

        public bool Loops => loops;

        public bool IsMirrored { get; private init; }

        public void Set(Channel channel, Key key)
        {
            Put(channel, key);
            if (!strides) return;
            float later = key.Time + length / 2f;
            if (later >= length) later -= length;
            Put(Channels.Twin(channel), key with { Time = later, Value = key.Value * Channels.MirrorSign(channel) });
        }

        /// <summary>The last values before a time, of all channels that have any.</summary>
        public void AddLast(float time, Dictionary<Channel, float> into)
        {
            for (int i = 0; i < keys.Length; i++)
                if (keys[i].FindLastIndex(key => key.Time < time) is >= 0 and var last) into[(Channel)i] = keys[i][last].Value;
        }

        public Draft Mirror(string mirroredName)
        {
            var mirrored = new Draft(mirroredName, length, loops, strides: false, planted) { IsMirrored = true };
            for (int i = 0; i < keys.Length; i++)
                foreach (var key in keys[i])
                    mirrored.Put(Channels.Twin((Channel)i), key with { Value = key.Value * Channels.MirrorSign((Channel)i) });
            return mirrored;
        }

        public Clip Build()
        {
            var clip = new Clip(name, length, loops, keys);
            if (!planted) return clip;
            Footing.Plant(clip, keys[(int)Channel.x], keys[(int)Channel.z]);
            return new Clip(name, length, loops, keys);
        }

        /// <summary>Keeps the keys in order of time; the later of two lines for one moment counts.</summary>
        private void Put(Channel channel, Key key)
        {
            var list = keys[(int)channel];
            int place = list.FindIndex(other => other.Time > key.Time - 0.0005f);
            if (place < 0) list.Add(key);
            else if (list[place].Time < key.Time + 0.0005f) list[place] = key;
            else list.Insert(place, key);
        }
    }
}
