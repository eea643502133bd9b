namespace Whistlemark.Scenes.Divere;

/// <summary>The layers of the match scene, by which rays and contacts tell grass, nets and bars apart.</summary>
public static class MatchLayers
{
    public const int Grass = 11;
    public const int BallLimits = 12;
    public const int Crossbar = 13;

    public static void Define()
    {
        Layers.Define(Grass, "Grass");
        Layers.Define(BallLimits, "Ball Limit Colliders");
        Layers.Define(Crossbar, "Crossbar Collider");
    }
}
