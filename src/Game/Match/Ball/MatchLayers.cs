namespace Whistlemark.Match;

/// <summary>The layers by which the match tells what was hit and where the ground is.</summary>
public static class MatchLayers
{
    public const int Grass = 11;
    public const int Nets = 12;
    public const int Woodwork = 13;

    /// <summary>Who isn't recorded: a replay is shown without them.</summary>
    public const int Medics = 14;

    /// <summary>What people call out to the referee: he doesn't see it while he talks with one of them.</summary>
    public const int Calls = 15;

    public const string GrassName = "Grass";
    public const string NetsName = "Ball Limit Colliders";
    public const string WoodworkName = "Crossbar Collider";

    public static void Define()
    {
        Layers.Define(Grass, GrassName);
        Layers.Define(Nets, NetsName);
        Layers.Define(Woodwork, WoodworkName);
        Layers.Define(Medics, nameof(Medics));
        Layers.Define(Calls, nameof(Calls));
    }
}
