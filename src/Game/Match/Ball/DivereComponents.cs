using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>What belongs to one character that can touch the ball, be it a player or the referee.</summary>
public sealed class DivereComponents : Component
{
    /// <summary>The character's root object: distances to the ball are measured from it.</summary>
    public SceneObject? player;

    /// <summary>Only the referee has one; his shots are aimed with it.</summary>
    public Camera? playerCamera;

    public RigidBody? ballRigidbody;

    /// <summary>Kicks and touches are heard from here.</summary>
    public AudioSource? footballSound;

    /// <summary>The character has the ball.</summary>
    public bool isDribbling;

    public Slider? shootSlider;

    /// <summary>How far the shot is charged, 0 to 100.</summary>
    public float shootPower;

    /// <summary>The ball as the character sees it, x to his right.</summary>
    public Vector3 footPos;

    public CharacterController? characterController;
    public Animator? divereAnimator;
    public TrajectoryLineRenderer? trajectoryLineRenderer;

    /// <summary>Where the shot preview begins, and the ball is put when it is called back.</summary>
    public SceneObject? shootingCenter;

    /// <summary>The kick component that works with these.</summary>
    internal DivereKick? Kick { get; set; }
}
