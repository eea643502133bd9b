using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>
/// The referee's spray: he aims a line on the grass, green at the right distance, and the defenders stand behind it.
/// The mark fades by itself.
/// </summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class FreeKickWall : Component
{
    private const float MarkSeconds = 15f, FadeSeconds = 1.5f;
    private Colour shown = Colour.White;

    public TeamAIManager? teamAIManager;
    public SceneObject? goalACenter;
    public SceneObject? goalBCenter;

    /// <summary>The line that follows the referee's look.</summary>
    public SceneObject? WallSpreyQuad;

    /// <summary>Spray the line, or leave it.</summary>
    public SceneObject? WallVerifyPanel;

    public FirstTimePage? WallTutorialPanel;

    /// <summary>The free kick that the wall is for.</summary>
    public RestartPanel? StartFoulPanel;

    /// <summary>Metres: where the line belongs, and how far off it is still good, or plainly wrong.</summary>
    public float wallDistanceMeters = 9.15f, wallGoodThreshold = 0.35f, wallMaxErrorForRed = 3f;

    /// <summary>1/s, in real time.</summary>
    public float wallColorLerpSpeed = 8f;

    /// <summary>Who shoots, while a wall can be set.</summary>
    public TeamSide? Shooting { get; private set; }

    public bool IsAiming => WallVerifyPanel is { IsDestroyed: false, ActiveSelf: true };

    /// <summary>Offers the wall for a free kick.</summary>
    public void ShowWallUI(TeamSide shooting)
    {
        Shooting = shooting;
        Offer(true);
    }

    /// <summary>Withdraws it.</summary>
    public void HideWallUI()
    {
        Shooting = null;
        Aim(false);
        Offer(false);
    }

    public void UI_Wall_OpenVerify()
    {
        if (Shooting is null) return;
        WallTutorialPanel.OrNone()?.ShowOnce();
        Aim(true);
    }

    public void UI_Wall_Close()
    {
        if (IsAiming) Aim(false);
    }

    /// <summary>Sprays the line, once for each free kick.</summary>
    public void UI_Wall_Tick()
    {
        if (!IsAiming) return;
        Log.Debug("tike bastın baraj kuruldu", this);
        if (DropMark() is { } mark) teamAIManager.OrNone()?.SetFreeKickWallFromSpray(mark);
        UI_Wall_Close();
        Offer(false);
    }

    /// <summary>Where the line belongs: on the way from the ball to the goal.</summary>
    public Vector3 ComputeIdealWallPos(Vector3 ball, TeamSide shooting)
    {
        var goal = (shooting == TeamSide.A ? goalBCenter : goalACenter).OrNone()?.Transform.Position ?? Vector3.Zero;
        var way = (goal - ball).Flat().NormalizedOrZero();
        return ball + (way == Vector3.Zero ? Vector3.UnitZ : way) * wallDistanceMeters;
    }

    /// <summary>Green where the line is right, red where it is plainly wrong.</summary>
    public Colour Judge(float error)
    {
        float wrong = Scalars.ShareOf(wallGoodThreshold, wallMaxErrorForRed, error);
        return new Colour(wrong, 1f - wrong, 0f);
    }

    protected override void OnUpdate()
    {
        if (!IsAiming || Shooting is not { } side || teamAIManager.OrNone()?.ball is not { } ball || !WallSpreyQuad.IsAlive()) return;
        float error = Vectors.FlatDistance(WallSpreyQuad.Transform.Position, ComputeIdealWallPos(ball.Transform.Position, side));
        shown = Colour.Lerp(shown, Judge(error), Scalars.Clamp01(GameTime.RealDelta * wallColorLerpSpeed));
        WallSpreyQuad.Get<Renderer>()!.SharedMaterial!.Colour = shown;
    }

    private void Aim(bool on)
    {
        WallVerifyPanel.OrNone()?.SetActive(on);
        WallSpreyQuad.OrNone()?.SetActive(on);
        if (!on) WallTutorialPanel.OrNone()?.Close();
    }

    private void Offer(bool on) => StartFoulPanel.OrNone()?.Wall?.Interactable = on;

    private SceneObject? DropMark()
    {
        if (WallSpreyQuad is not { IsDestroyed: false, ActiveInHierarchy: true }) return null;
        var mark = new SceneObject(WallSpreyQuad.Name + "_Clone");
        mark.Transform.SetPose(WallSpreyQuad.Transform.Position, WallSpreyQuad.Transform.Rotation);
        var paint = GroundMarks.Paint("Foam");
        mark.Add(new MeshRenderer { Mesh = GroundMarks.Foam, SharedMaterial = paint });
        StartSequence(Fade(mark, paint));
        return mark;
    }

    private static IEnumerator<Wait> Fade(SceneObject mark, Material paint)
    {
        yield return Wait.Seconds(MarkSeconds);
        for (float left = FadeSeconds; left > 0f; left -= GameTime.Delta)
        {
            paint.Colour = Colour.White.WithOpacity(left / FadeSeconds);
            yield return Wait.Frame;
        }

        mark.Destroy();
    }
}
