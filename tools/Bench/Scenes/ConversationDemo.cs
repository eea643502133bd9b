/*
 * Builds three variants of the match scene that differ in name and in the person to talk to.
 * Define copies the match definition and wraps its Build, so the whole match stands before Meeting
 * looks for anybody in it. Meeting then runs one sequence from its first frame until the dialogue
 * manager has an active actor.
 */
using Whistlemark.Dialogue;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>The match scene, where the referee at once has a word with a player, a keeper or a coach.</summary>
internal static class ConversationDemo
{
    public static readonly IReadOnlyList<SceneDefinition> Definitions =
        [Define("PlayerTalk", "awayPlayer9"), Define("KeeperTalk", "homePlayer1"), Define("CoachTalk", "coachHome")];

    private static SceneDefinition Define(string name, string person) => DivereScene.Definition with
    {
        Name = name,
        Build = scene =>
        {
            DivereScene.Definition.Build(scene);
            new SceneObject("Meeting").Add(new Meeting { Person = person });
        },
    };

    private sealed class Meeting : Component
    {
        public required string Person { get; init; }

        protected override void OnFirstFrame() => StartSequence(Meet());

        private IEnumerator<Wait> Meet()
        {
            var (person, referee) = (SceneManager.FindByName(Person)!.Transform, SceneManager.FindByTag("Referee")!.Transform);
            var manager = SceneManager.Find<MatchDialogueManager>()!;
            // The person may move between tries, so each round sets the referee down anew, 1.75
            // metres in front and face to face, and waits 0.3 seconds before it asks for a
            // dialogue.
            while (manager.ActiveActor is null)
            {
                referee.SetPose(person.Position + person.Forward.Flat().NormalizedOrZero() * 1.75f, Rotations.Look(-person.Forward.Flat()));
                yield return Wait.Seconds(0.3f);
                manager.StartDialogueWithCurrentTarget();
            }
        }
    }
}
