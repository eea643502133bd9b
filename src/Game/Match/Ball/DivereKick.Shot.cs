using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

// The referee's shot: aimed by looking, charged by holding, fired by letting go.
public sealed partial class DivereKick
{
    private const float MinAngle = 70f;
    private const float MaxAngle = 110f;
    private const float DirectionMultiplier = 5f;
    private const float PowerMultiplier = 15f;
    private const float FullPower = 100f;
    private const float ChargePerStep = 5f;
    private const float QuickShotPower = 70f;
    private const float ShootingSeconds = 0.4f;

    // Impulse per unit of power and second, each along one axis of the character.
    private Vector3 verticalDirection, horizontalDirection, powerDirection;
    private bool isPowerShotPressing, isPowerShotPressed;

    /// <summary>The referee shoots only while the match allows it.</summary>
    public bool canShoot = true;

    /// <summary>How long the shooter can't win back his own ball.</summary>
    public float reacquireBlockSeconds = 0.18f;

    /// <summary>Where the ball would go, not scaled by the power.</summary>
    internal Vector3 ShotDirection => verticalDirection + horizontalDirection + powerDirection;

    public void PowerShotDown()
    {
        if (!canShoot) return;
        isPowerShotPressing = true;
        isPowerShotPressed = false;
    }

    public void PowerShotUp()
    {
        isPowerShotPressing = false;
        isPowerShotPressed = canShoot && divereComponents is { isDribbling: true };
    }

    /// <summary>Lets go without a shot.</summary>
    public void CancelPowerShot() => isPowerShotPressing = isPowerShotPressed = false;

    public void FireQuickShot()
    {
        if (!canShoot || divereComponents.OrNone() is not { isDribbling: true } things) return;
        things.shootPower = QuickShotPower;
        PerformPowerShot();
    }

    /// <summary>Calls the ball back to the spot before the character.</summary>
    public void ResetBall()
    {
        if (divereComponents.OrNone() is not { } things || !things.ballRigidbody.IsAlive() || !things.shootingCenter.IsAlive()) return;
        ReleaseDribbleOwnership(0.05f);
        things.ballRigidbody.Sleep();
        var spot = things.shootingCenter.Transform;
        things.ballRigidbody.Position = spot.Position + spot.Forward;
    }

    /// <summary>How much of the shot goes up: 1 for a look at the sky, 0 for one down at the ball.</summary>
    /// <param name="angle">Degrees between straight up and the way the character looks.</param>
    public static float CalculateUpDownValue(float angle) => 1f - Scalars.ShareOf(MinAngle, MaxAngle, angle);

    protected override void OnUpdate()
    {
        if (divereComponents.OrNone() is not { } things) return;
        if (things.player.IsAlive() && things.playerCamera.IsAlive() && things.ballRigidbody.IsAlive())
            Aim(things, things.player.Transform, things.playerCamera.Transform.Forward, things.ballRigidbody.Position);
        if (!things.trajectoryLineRenderer.IsAlive() || !things.ballRigidbody.IsAlive() || !things.shootingCenter.IsAlive()) return;

        bool aiming = canShoot && isPowerShotPressing && things.isDribbling;
        things.trajectoryLineRenderer.Owner.SetActive(aiming);
        if (!aiming) return;
        var ball = things.ballRigidbody.Position;
        things.trajectoryLineRenderer.CreateTrajectoryLine(things.shootingCenter.Transform.Position, ball, ball + ShotDirection);
    }

    protected override void OnPhysicsStep()
    {
        if (!canShoot)
        {
            CancelPowerShot();
        }
        else
        {
            if (isPowerShotPressed) PerformPowerShot();
            if (isPowerShotPressing)
            {
                Charge();
                return;
            }
        }

        ShowPower(0f);
    }

    private void Aim(DivereComponents things, Transform player, Vector3 view, Vector3 ball)
    {
        things.footPos = player.ToLocalPoint(ball);
        float loft = CalculateUpDownValue(Vectors.Angle(player.Up, view));
        verticalDirection = player.Up * (loft * DirectionMultiplier);
        // A ball on the right foot is hit to the left.
        horizontalDirection = player.Right * (things.footPos.X * -DirectionMultiplier);
        powerDirection = player.Forward * ((1f - loft) * PowerMultiplier);
    }

    private void Charge()
    {
        if (divereComponents.OrNone() is { } things && things.shootSlider.IsAlive() && things.shootPower < FullPower)
            ShowPower(things.shootPower + ChargePerStep);
    }

    private void ShowPower(float power)
    {
        if (!divereComponents.IsAlive()) return;
        divereComponents.shootPower = power;
        if (divereComponents.shootSlider.IsAlive()) divereComponents.shootSlider.Value = power / FullPower;
    }

    private void PerformPowerShot()
    {
        isPowerShotPressed = false;
        if (!canShoot || divereComponents.OrNone() is not { } things || !things.ballRigidbody.IsAlive()) return;

        ReleaseDribbleOwnership(reacquireBlockSeconds);
        things.divereAnimator.OrNone()?.SetBool("shooting", true);
        After(ShootingSeconds, CompleteShooting);
        things.ballRigidbody.AddForce(ShotDirection * (things.shootPower * GameTime.PhysicsStepSeconds), ForceMode.Impulse);
        MatchDataTransfer.RecordAppliedKick(this);
        if (!things.footballSound.IsAlive()) return;
        things.footballSound.Pitch = 1f;
        things.footballSound.Volume = 1f;
        things.footballSound.Play();
    }

    private void CompleteShooting()
    {
        if (divereComponents.OrNone() is not { } things) return;
        things.divereAnimator.OrNone()?.SetBool("shooting", false);
        things.trajectoryLineRenderer.OrNone()?.Owner.SetActive(false);
    }
}
