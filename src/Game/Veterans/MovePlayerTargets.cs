using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>Moves the places of both teams up the pitch, so that a half begins with care and ends in attack.</summary>
public sealed class MovePlayerTargets : Component
{
    /// <summary>Metres a step, and seconds between two.</summary>
    public float moveAmount = 0.1f;

    public float moveInterval = 1f;

    public void IncreaseZPosition(string targetName) => Move(targetName, moveAmount);

    public void DecreaseZPosition(string targetName) => Move(targetName, -moveAmount);

    protected override void OnEnable() => StartSequence(MoveContinuously());

    protected override void OnDisable() => StopAllSequences();

    private IEnumerator<Wait> MoveContinuously()
    {
        while (true)
        {
            // Before the first whistle there is no hurry, however long it takes.
            if (TimerController.IsMatchOn)
            {
                IncreaseZPosition("soccerTargetPoint");
                DecreaseZPosition("awayTargetPoint");
            }

            yield return Wait.Seconds(moveInterval);
        }
    }

    private static void Move(string targetName, float way)
    {
        for (int number = 2; number <= 11; number++)
            if (SceneManager.FindByName($"{targetName}{number}") is { } target) target.Transform.Position += Vector3.UnitZ * way;
    }
}
