using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art;

/// <summary>Offers kits and the materials of people to whoever looks for them by path.</summary>
public static class PeopleArt
{
    public static void Register()
    {
        KitPictures.Register();
        BodyMaterials.Register();
        // Nobody is to be seen on the first screens: time enough to model a body, should this be the first start.
        if (GameWindow.IsOpen) Task.Run(BodyModel.Prepare);
    }
}
