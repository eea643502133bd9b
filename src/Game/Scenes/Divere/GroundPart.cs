namespace Whistlemark.Scenes.Divere;

/// <summary>The whole ground as it lies there before anybody comes: pitch, stadium, sky and benches.</summary>
internal static class GroundPart
{
    public static void Build()
    {
        var grass = PitchPart.Build();
        var air = SkyPart.BuildAir();
        StadiumPart.Build(air, grass, ScoreboardPart.Build());
        SkyPart.Build(air, grass, FloorPart.Build());
        PitchsidePart.Build();
        QualityPart.Build();
    }
}
