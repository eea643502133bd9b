using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The whole ground as it lies there before anybody comes: pitch, stadium, sky and benches.</summary>
internal static class GroundPart
{
    /// <summary>Shapes people and stadiums and paints the grass, while the loading screen still turns.</summary>
    public static Task Prepare(IProgress<float> progress)
    {
        SoundPart.Prepare();
        Action[] steps = [BodyModel.Prepare, StadiumModel.Town.Prepare, StadiumModel.Arena.Prepare, PaintGrass];
        for (int i = 0; i < steps.Length; i++)
        {
            steps[i]();
            progress.Report((i + 1f) / steps.Length);
        }

        return Task.CompletedTask;

        static void PaintGrass()
        {
            MowingPatterns.All[Math.Max(0, MatchDataTransfer.SelectedGrassNormalIndex)].Prepare();
            Noise.Turf.Prepare();
        }
    }

    public static Ground Build()
    {
        var (grass, marks) = PitchPart.Build();
        var air = SkyPart.BuildAir();
        StadiumPart.Build(air, grass, ScoreboardPart.Build());
        SkyPart.Build(air, grass, FloorPart.Build());
        var places = PitchsidePart.Build();
        QualityPart.Build();
        return new Ground(marks, places);
    }
}
