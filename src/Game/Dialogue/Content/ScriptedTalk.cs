/*
 * Gathers the lines of a talk into questions with their replies and turns them into a
 * MatchDialogueDefinition. DialogueScript creates the object, then sends reply lines to AddReply
 * and "then" lines to BeginNode; both work on one list of questions, whose last entry is the one
 * being read, so the order of lines matters. ClosePool finally calls For for each role of the
 * pool, also on talks borrowed from an earlier one. Unreadable tones, effects and conditions throw
 * a FormatException, which DialogueScript.Read turns into an entry in Faults.
 */
using System.Globalization;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>One talk while it is read, and what becomes of it for each kind of person who has it.</summary>
internal sealed class ScriptedTalk
{
    /// <summary>So many ways has each kind of person to say that he got no answer.</summary>
    private const int SilenceVariants = 3;

    /// <summary>Whoever is snubbed for the second time has had enough, where the talk knows no other way.</summary>
    private static readonly MatchDialogueConditionalTransition enough = new() { MinAnger = 40, NextNodeId = "*done" };

    /// <summary>
    /// Silence costs the same at every question; unlike a reply's effect, no line of the script can
    /// change it.
    /// </summary>
    private static readonly MatchDialogueStatDelta ignoring = new() { authorityDelta = -2, communicationDelta = -4, respectDelta = -1 };
    private static readonly MatchDialogueNpcStatDelta ignored = new(personalRespectDelta: -4, angerDelta: 6);

    private readonly string id;
    private readonly List<(string Node, List<MatchDialogueReply> Replies)> questions;

    public ScriptedTalk(string id)
    {
        if (id.Length == 0) throw new FormatException("a talk needs a name");
        this.id = id;
        // The opening bears the talk's own id, so AddReply has a last question and For an asked[0]
        // even before any "then".
        questions = [(id, [])];
    }

    public string Id => id;

    public void BeginNode(string name) => questions.Add((name, []));

    /// <summary>Such as "+1 +2 0 / +3 -5 > shrug; anger 60+ blow".</summary>
    public void AddReply(string tone, string text)
    {
        var (node, replies) = questions[^1];
        int arrow = text.IndexOf('>');
        string[] ways = arrow < 0 ? [""] : text[(arrow + 1)..].Split(';', StringSplitOptions.TrimEntries);
        // DialogueScript passes on any first word it doesn't know, so a misspelt keyword ends here
        // as "is no tone".
        var (said, stats, feelings) = EffectOf(tone);
        ReadEffect((arrow < 0 ? text : text[..arrow]).Trim(), ref stats, ref feelings);
        // "cold > shrug" qualifies, as its default anger is +10. A bare "cold", a second way after
        // ";" or a written anger of 0 or less rules it out.
        bool mayBreakOff = said == DialogueReplyTone.Dismissive && feelings.angerDelta > 0 && ways is [{ Length: > 0 }];
        // The key counts the replies already there, so the first under "more" is
        // "got-the-ball.more.1". If ReadWay throws, nothing is added.
        replies.Add(new MatchDialogueReply
        {
            Tone = said, Text = new MatchDialogueText($"{KeyOf(node)}.{replies.Count + 1}"), StatDelta = stats, NpcStatDelta = feelings,
            NextNodeId = ways[0], ConditionalTransitions = mayBreakOff ? [enough] : [.. ways.Skip(1).Select(ReadWay)],
        });
    }

    /// <summary>
    /// The reply lists are handed on, not copied: definitions for several roles share them, so
    /// reading must be over before this is called.
    /// </summary>
    public MatchDialogueDefinition For(DialogueActorRole role, bool canNpcInitiate)
    {
        var asked = questions.ConvertAll(question => new MatchDialogueNode
        {
            NodeId = question.Node, NpcLine = new MatchDialogueText(KeyOf(question.Node)), Replies = question.Replies,
            NoResponseReaction = new MatchDialogueText($"silence.{NameOf(role)}.{SilenceOf(question.Node)}"),
            NoResponseStatDelta = ignoring, NoResponseNpcStatDelta = ignored,
        });
        // Targets that are no question become closing lines without replies, "*done" from the
        // added way among them. Distinct matters, because two nodes with one id make the
        // definition invalid.
        var closing = questions.SelectMany(static question => question.Replies)
            .SelectMany(static reply => reply.ConditionalTransitions.Select(static way => way.NextNodeId).Prepend(reply.NextNodeId))
            .Where(node => node.Length > 0 && !questions.Exists(question => question.Node == node)).Distinct();
        return new MatchDialogueDefinition
        {
            DialogueId = id, ActorRole = role, CanNpcInitiate = canNpcInitiate, Opening = asked[0],
            AdditionalNodes = [.. asked.Skip(1),
                .. closing.Select(node => new MatchDialogueNode { NodeId = node, NpcLine = new MatchDialogueText(KeyOf(node)) })],
        };
    }

    /// <summary>A line with a star is shared by many talks.</summary>
    private string KeyOf(string node) => node == id ? id : node[0] == '*' ? $"close.{node[1..]}" : $"{id}.{node}";

    /// <summary>
    /// Fixed for each question, from 1 to 3: "got-the-ball" opens with (12 + 12) % 3 + 1 = 1, and
    /// its "more" gets (12 + 4) % 3 + 1 = 2.
    /// </summary>
    private int SilenceOf(string node) => (id.Length + node.Length) % SilenceVariants + 1;

    private static string NameOf(DialogueActorRole role) => role switch
    {
        DialogueActorRole.Goalkeeper => "keeper",
        DialogueActorRole.HeadCoach => "coach",
        _ => "player",
    };

    /// <summary>What a tone does where nothing else is written.</summary>
    private static (DialogueReplyTone Tone, MatchDialogueStatDelta Stats, MatchDialogueNpcStatDelta Feelings) EffectOf(string tone) => tone switch
    {
        "calm" => (DialogueReplyTone.Calm, Stats(1, 2, 1), new(3, -6)),
        "firm" => (DialogueReplyTone.Authoritative, Stats(3, -1, 0), new(0, 3)),
        "kind" => (DialogueReplyTone.Empathetic, Stats(-1, 3, 2), new(6, -9)),
        "cold" => (DialogueReplyTone.Dismissive, Stats(1, -3, -3), new(-6, 10)),
        _ => throw new FormatException($"'{tone}' is no tone"),
    };

    private static MatchDialogueStatDelta Stats(int authority, int communication, int respect) =>
        new() { authorityDelta = authority, communicationDelta = communication, respectDelta = respect };

    private static void ReadEffect(string text, ref MatchDialogueStatDelta stats, ref MatchDialogueNpcStatDelta feelings)
    {
        if (text.Length == 0) return;
        // The stroke only separates, like a space: "+1 +3 0 / +6 -9" gives 1, 3, 0, 6, -9, which
        // replace the tone's defaults altogether.
        int[] numbers = [.. text.Split([' ', '/'], StringSplitOptions.RemoveEmptyEntries).Select(Number)];
        if (numbers.Length != 5) throw new FormatException("an effect has three numbers, a stroke and two more");
        (stats, feelings) = (Stats(numbers[0], numbers[1], numbers[2]), new(numbers[3], numbers[4]));
    }

    /// <summary>Such as "anger 60+ blow" or "respect 30- sneer".</summary>
    private static MatchDialogueConditionalTransition ReadWay(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Empty entries are dropped, so words[1] has a last character to look at. The range 0 to
        // 100 is checked only later, by MatchDialogueConditionalTransition.IsValid.
        if (words.Length != 3 || words[1][^1] is not ('+' or '-')) throw new FormatException($"'{text}' should be like 'anger 60+ NODE'");
        int bound = Number(words[1][..^1]);
        bool atLeast = words[1][^1] == '+';
        return (words[0], atLeast) switch
        {
            ("anger", true) => new() { MinAnger = bound, NextNodeId = words[2] },
            ("anger", false) => new() { MaxAnger = bound, NextNodeId = words[2] },
            ("respect", true) => new() { MinPersonalRespect = bound, NextNodeId = words[2] },
            ("respect", false) => new() { MaxPersonalRespect = bound, NextNodeId = words[2] },
            _ => throw new FormatException($"nobody feels '{words[0]}'"),
        };
    }

    /// <summary>
    /// Takes "+3" and "-9" alike under any system language; overflow fails like a wrong letter.
    /// </summary>
    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number)
            ? number : throw new FormatException($"'{text}' is no number");
}
