using Whistlemark.Engine.Storage;

namespace Whistlemark.Dialogue;

/// <summary>
/// Reads what people talk about, from all files of Resources/Dialogue. The files hold the course of the conversations;
/// the words stand in the table of texts, under keys that follow from it:
/// <code>
/// pool foul-against                      one of these talks is chosen
///   for player about foul wall: against  who has them about what, and how it concerns him
///   for coach anytime                    when the referee speaks to him; "calling" when he calls out himself
///   also NAME                            he may say as well what stands in that pool, further up
///   also NAME: fly wasp                  or only these talks of it
/// talk got-the-ball                      says "got-the-ball"
///   calm > shrug                         reply "got-the-ball.1"; he answers with "got-the-ball.shrug" and that's it
///   firm > more; anger 30+ *storms-off   in another mood he answers with "close.storms-off", which others say too
///   kind +1 +3 0 / +6 -9 > shrug         authority, communication and respect / his respect and anger
///   cold > shrug                         whoever is angry already breaks off here, unless another mood is written
///   cold                                 the referee has the last word
/// then more                              after "got-the-ball.more" there are four replies again
/// </code>
/// </summary>
public sealed class DialogueScript
{
    private readonly List<MatchDialogueContextDefinitionBinding> eventBindings = [];
    private readonly List<MatchDialogueGeneralPoolBinding> generalBindings = [];
    private readonly List<ScriptedTalk> talks = [];
    private readonly List<Audience> audiences = [];
    private readonly Dictionary<string, ScriptedTalk[]> talksOfPools = [];
    private readonly List<ScriptedTalk> borrowed = [];
    private string pool = "";

    public IReadOnlyList<MatchDialogueContextDefinitionBinding> EventBindings => eventBindings;

    public IReadOnlyList<MatchDialogueGeneralPoolBinding> GeneralBindings => generalBindings;

    public List<string> Faults { get; } = [];

    public IEnumerable<MatchDialogueDefinition> Definitions =>
        eventBindings.Select(static binding => binding.DefinitionPool).Concat(generalBindings.Select(static binding => binding.DefinitionPool))
            .Distinct().SelectMany(static pool => pool.Variants);

    public static DialogueScript Load()
    {
        var script = new DialogueScript();
        foreach (string file in Resources.Files("Dialogue")) script.Read(File.ReadLines(file), Path.GetFileName(file));
        return script;
    }

    public void Read(IEnumerable<string> lines, string source)
    {
        int number = 0;
        foreach (string line in lines)
        {
            number++;
            string content = line.Trim();
            if (content.Length == 0 || content[0] == '#') continue;
            try
            {
                ReadLine(content);
            }
            catch (FormatException fault)
            {
                Faults.Add($"{source}, line {number}: {fault.Message}");
            }
        }

        ClosePool();
    }

    private void ReadLine(string line)
    {
        int gap = line.IndexOf(' ');
        string word = gap < 0 ? line : line[..gap], rest = gap < 0 ? "" : line[gap..].Trim();
        switch (word)
        {
            case "pool":
                ClosePool();
                pool = rest;
                break;
            case "for":
                audiences.Add(Audience.Read(rest));
                break;
            case "also":
                Borrow(rest.Split([':', ' '], StringSplitOptions.RemoveEmptyEntries));
                break;
            case "talk":
                talks.Add(new ScriptedTalk(rest));
                break;
            case "then" when talks.Count > 0:
                talks[^1].BeginNode(rest);
                break;
            default:
                if (talks.Count == 0) throw new FormatException($"'{word}' belongs to a talk");
                talks[^1].AddReply(word, rest);
                break;
        }
    }

    private void Borrow(string[] words)
    {
        if (words.Length == 0 || !talksOfPools.TryGetValue(words[0], out var known))
            throw new FormatException($"there is no pool '{words.FirstOrDefault()}' further up");
        if (words.Length == 1) borrowed.AddRange(known);
        foreach (string id in words.Skip(1))
            borrowed.Add(Array.Find(known, talk => talk.Id == id) ?? throw new FormatException($"pool '{words[0]}' has no talk '{id}'"));
    }

    private void ClosePool()
    {
        if (audiences.Count > 0)
        {
            bool mayCall = audiences.Exists(static audience => audience.Mode != MatchDialogueInitiationMode.Manual);
            var roles = audiences.SelectMany(static audience => audience.Roles).Distinct().ToArray();
            ScriptedTalk[] all = [.. talks, .. borrowed];
            talksOfPools[pool] = all;
            var variants = new MatchDialogueDefinitionPool
            {
                PoolId = pool,
                // What was said longest ago comes back first, with a little room for surprise.
                AntiRepeatHistorySize = all.Length - Math.Max(1, all.Length / 6),
                Variants = [.. roles.SelectMany(role => all.Select(talk => talk.For(role, mayCall)))],
            };
            foreach (var audience in audiences) Bind(audience, variants);
        }
        else if (talks.Count > 0)
        {
            Faults.Add($"nobody has the talks of pool '{pool}'");
        }

        audiences.Clear();
        talks.Clear();
        borrowed.Clear();
    }

    private void Bind(Audience audience, MatchDialogueDefinitionPool variants)
    {
        foreach (var role in audience.Roles)
        {
            if (audience.Events.Length == 0) generalBindings.Add(new(role, audience.Mode, variants));
            foreach (var happened in audience.Events) eventBindings.Add(new(role, happened, audience.RelationOf(role, happened), variants));
        }
    }
}
