using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;

namespace Whistlemark.Art;

/// <summary>Offers kits and the materials of people to whoever looks for them by path.</summary>
public static class PeopleArt
{
    public static void Register()
    {
        KitPictures.Register();
        BodyMaterials.Register();
    }
}
