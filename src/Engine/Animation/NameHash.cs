namespace Whistlemark.Engine.Animation;

/// <summary>The number that stands for a name of a state or parameter, the same in every run.</summary>
public static class NameHash
{
    /// <summary>Never 0, which stands for "no name".</summary>
    public static int Of(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return hash == 0 ? 1 : (int)hash;
    }
}
