namespace Whistlemark.Refereeing;

/// <summary>What a ball that left the field asks the referee.</summary>
public enum DecisionType
{
    None = 0,
    ThrowIn = 1,

    /// <summary>Over goal B's line beside the goal: a corner or a goal kick.</summary>
    GoalB_Corner = 2,
    GoalB_Goal = 3,
    GoalA_Corner = 4,
    GoalA_Goal = 5,
}
