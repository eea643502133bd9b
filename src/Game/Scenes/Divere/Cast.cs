namespace Whistlemark.Scenes.Divere;

/// <summary>Everybody who takes part in a match.</summary>
internal sealed record Cast(Sides Sides, Benches Benches, Officials Officials)
{
    /// <summary>All who can be on the pitch, shout at it, or hold up a board beside it.</summary>
    public IEnumerable<SceneObject> Everybody =>
    [
        .. Sides.A, .. Sides.B, .. Benches.Substitutes.Select(static substitute => substitute.Owner), .. Benches.Coaches.Select(static coach => coach.Owner),
        Officials.AssistantA, Officials.AssistantB, Officials.Referee, Officials.Board.Owner,
    ];
}
