using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Keeps the ball on the spot of a restart until the whistle, whoever runs into it.</summary>
public sealed class BallHold
{
    private const float Displaced = 0.001f;
    private Vector3 spot;

    public RigidBody? Ball { get; set; }

    public bool IsOn { get; private set; }

    /// <summary>Puts the ball on a spot and leaves it free.</summary>
    public void Place(Vector3 place)
    {
        if (!Ball.IsAlive()) return;
        IsOn = false;
        PutDown(place);
        Free();
    }

    /// <summary>Puts the ball on a spot and keeps it there.</summary>
    public void Engage(Vector3 place)
    {
        if (!Ball.IsAlive()) return;
        spot = place;
        IsOn = true;
        PutDown(place);
    }

    /// <summary>To be called in each frame.</summary>
    public void Maintain()
    {
        if (!IsOn || !Ball.IsAlive()) return;
        Ball.Transform.LeaveHands();
        if (!Ball.IsKinematic) Ball.IsKinematic = true;
        if (Vector3.DistanceSquared(Ball.Position, spot) > Displaced * Displaced) PutDown(spot);
    }

    public void Release()
    {
        if (!IsOn) return;
        IsOn = false;
        if (Ball.IsAlive()) Free();
    }

    private void PutDown(Vector3 place)
    {
        Ball!.Transform.LeaveHands();
        Ball.IsKinematic = true;
        Ball.Transform.SetPose(place, Quaternion.Identity);
    }

    private void Free()
    {
        Ball!.Transform.LeaveHands();
        Ball.IsKinematic = false;
        Ball.UseGravity = true;
        Ball.Sleep();
    }
}
