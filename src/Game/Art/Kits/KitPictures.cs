using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Kits;

/// <summary>One kit picture for every team, found under "UniformTextures/" and the team's folded name.</summary>
public static class KitPictures
{
    public const string Folder = "UniformTextures/";
    public const int Size = 512;

    /// <summary>Makes the kits known to whoever looks for them by path.</summary>
    public static void Register()
    {
        var clubs = Clubs.All.ToDictionary(static club => JerseyTextureGenerator.ToSafeUniformFileName(club.Name));
        Gallery.Offer(Folder, name => clubs.TryGetValue(name, out var club) ? Paint(club.Name, club.Kit) : null);
    }

    public static Texture Of(Club club) =>
        Gallery.Texture(Folder + JerseyTextureGenerator.ToSafeUniformFileName(club.Name)) ?? Paint(club.Name, club.Kit);

    internal static Texture Of(string name, Kit kit, KitWear wear) => Paint(name, kit, wear);

    private static Texture Paint(string team, Kit kit, KitWear wear = KitWear.Jersey) =>
        Painting.Draw(team, Size, Size, canvas => KitPainter.Paint(canvas, kit, KitCut.For(team, kit, wear), Size));
}
