namespace Whistlemark.App.Quality;

/// <summary>Things of a scene that cost more or less by profile. They register with the quality manager.</summary>
public interface IQualityBindings : IMortal
{
    void ApplyProfile(GraphicsQualityProfile profile);
}
