namespace Whistlemark.Engine.Scenes;

/// <summary>
/// The names of the 32 layers that scene objects lie on. A layer mask has one bit for each layer that it takes in.
/// </summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>What lies here is passed over by rays unless they ask for it.</summary>
    public const int IgnoreRays = 2;

    public const int AllMask = -1;
    public const int DefaultRayMask = ~(1 << IgnoreRays);

    private static readonly string[] names = new string[32];

    static Layers()
    {
        Array.Fill(names, "");
        names[Default] = "Default";
        names[IgnoreRays] = "Ignore Raycast";
    }

    public static void Define(int layer, string name) => names[layer] = name;

    public static string NameOf(int layer) => names[layer];

    /// <summary>The layer of that name, or -1 for a name that no layer has.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(names, name);

    public static bool IsIn(int mask, int layer) => (mask & (1 << layer)) != 0;
}
