namespace Whistlemark.Players;

// His place in the formation. It lasts; the shape of the team in play grows out of it.
public sealed partial class AIPlayerController
{
    private (FootballPositionAssignmentMode, FootballLineGroup, FootballSideGroup) seenSettings;
    private FootballLineGroup footballLineGroup = FootballLineGroup.Midfield;
    private FootballSideGroup footballSideGroup = FootballSideGroup.Center;

    /// <summary>Manual: the scene's groups count, whatever the team thinks of him.</summary>
    public FootballPositionAssignmentMode footballPositionAssignmentMode;
    public FootballLineGroup manualFootballLineGroup = FootballLineGroup.Midfield;
    public FootballSideGroup manualFootballSideGroup = FootballSideGroup.Center;

    public enum FootballLineGroup
    {
        BackLine = 0,
        Midfield = 1,
        ForwardLine = 2,
    }

    public enum FootballSideGroup
    {
        Left = 0,
        Center = 1,
        Right = 2,
    }

    public enum FootballPositionAssignmentMode
    {
        Automatic = 0,
        Manual = 1,
    }

    public FootballLineGroup CurrentFootballLineGroup => IsManual ? manualFootballLineGroup : footballLineGroup;

    public FootballSideGroup CurrentFootballSideGroup => IsManual ? manualFootballSideGroup : footballSideGroup;

    /// <summary>-1 to 1 across the width of the team.</summary>
    public float FootballSlotLateral { get; private set; }

    /// <summary>Metres ahead of his line.</summary>
    public float FootballSlotDepthOffset { get; private set; }

    public bool HasFootballPositionSlot { get; private set; }

    private bool IsManual => footballPositionAssignmentMode == FootballPositionAssignmentMode.Manual;

    private (FootballPositionAssignmentMode, FootballLineGroup, FootballSideGroup) Settings =>
        (footballPositionAssignmentMode, manualFootballLineGroup, manualFootballSideGroup);

    public void ConfigureFootballPositionSlot(FootballLineGroup lineGroup, FootballSideGroup sideGroup, float lateralSlot, float depthOffset)
    {
        footballLineGroup = IsManual ? manualFootballLineGroup : lineGroup;
        footballSideGroup = IsManual ? manualFootballSideGroup : sideGroup;
        FootballSlotLateral = Math.Clamp(lateralSlot, -1f, 1f);
        FootballSlotDepthOffset = Math.Clamp(depthOffset, -4f, 4f);
        HasFootballPositionSlot = true;
        seenSettings = Settings;
    }

    /// <summary>He has no place yet, or what the scene says of it has changed.</summary>
    public bool NeedsFootballPositionAssignmentRefresh() => !HasFootballPositionSlot || seenSettings != Settings;

    /// <summary>For a substitute, who plays where the other played.</summary>
    public void CopyFormationLocksFrom(AIPlayerController? source)
    {
        if (!source.IsAlive()) return;
        anchorPoint = source.anchorPoint;
        (lockToLane, laneX) = (source.lockToLane, source.laneX);
        (laneUseAngleClamp, laneMaxAngleDeg, laneBlend) = (source.laneUseAngleClamp, source.laneMaxAngleDeg, source.laneBlend);
        (lockRowToSpawn, rowZSpawn, rowMaxDrift, rowBlend) = (source.lockRowToSpawn, source.rowZSpawn, source.rowMaxDrift, source.rowBlend);
        (footballPositionAssignmentMode, manualFootballLineGroup, manualFootballSideGroup) = source.Settings;
        (footballLineGroup, footballSideGroup) = (source.footballLineGroup, source.footballSideGroup);
        (FootballSlotLateral, FootballSlotDepthOffset) = (source.FootballSlotLateral, source.FootballSlotDepthOffset);
        HasFootballPositionSlot = source.HasFootballPositionSlot;
        seenSettings = Settings;
    }
}
