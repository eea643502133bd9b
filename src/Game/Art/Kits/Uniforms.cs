using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Kits;

/// <summary>Finds a team's kit, and the parts of a person that it goes on.</summary>
public static class Uniforms
{
    /// <summary>What a kit consists of, by the names of the parts that wear it.</summary>
    public static readonly string[] Parts = ["Kit_Shirt", "Kit_Shorts", "Kit_Socks"];

    /// <summary>Where a team's kit may lie: under its folded name, or under the name as it is written.</summary>
    public static (string Safe, string Plain) PathsOf(string teamName, string folder = KitPictures.Folder) =>
        (folder + JerseyTextureGenerator.ToSafeUniformFileName(teamName), folder + teamName);

    public static Renderer? PartOf(SceneObject person, string part) =>
        (person.Child($"{Footballer.ModelName}/{part}") ?? person.Child(part))?.Get<Renderer>();

    /// <summary>Puts a picture on one person's own copy of the cloth, and gives the copy to whoever must destroy it.</summary>
    public static Material PutOn(Renderer part, Texture kit)
    {
        part.Overrides.Clear();
        var own = part.Material;
        own.MainTexture = kit;
        return own;
    }
}
