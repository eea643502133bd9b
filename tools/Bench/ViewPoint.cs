using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Bench;

/// <summary>
/// Looks at a scene through one of its cameras, given by name, or through one of the bench's own, given as
/// "x,y,z>x,y,z" (from where to where) with "@degrees" after it if you like.
/// </summary>
internal static class ViewPoint
{
    private static Camera? own;

    public static bool Take(string text)
    {
        var camera = text.Contains('>') ? Own(text) : SceneManager.FindAll<Camera>(includeInactive: true).FirstOrDefault(camera => camera.Name == text);
        if (camera is null)
        {
            Console.Error.WriteLine($"The scene has no camera '{text}'.");
            return false;
        }

        foreach (var other in SceneManager.FindAll<Camera>(includeInactive: true)) other.Enabled = other == camera;
        for (var place = camera.Transform; place is not null; place = place.Parent) place.Owner.SetActive(true);
        return true;
    }

    private static Camera Own(string text)
    {
        string[] parts = text.Split('>', '@');
        own = own.OrNone() ?? new SceneObject("Bench camera").Add(new Camera { Far = 700f });
        Vector3 eye = Point(parts[0]), target = Point(parts[1]);
        own.FieldOfView = parts.Length > 2 ? Number(parts[2]) : 50f;
        own.Transform.SetPose(eye, Rotations.Look(target - eye));
        return own;
    }

    private static Vector3 Point(string text)
    {
        float[] numbers = Array.ConvertAll(text.Split(','), Number);
        return new Vector3(numbers[0], numbers[1], numbers[2]);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
