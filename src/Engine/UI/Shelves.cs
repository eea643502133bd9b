namespace Whistlemark.Engine.UI;

/// <summary>Finds room for small pictures in a large one: in rows, each for pictures of about one height.</summary>
internal sealed class Shelves(int size)
{
    public const int Spacing = 1;
    private readonly List<(int Top, int Height, int Used)> shelves = [];
    private int bottom;

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        width += Spacing;
        height += Spacing;
        x = y = 0;
        int best = -1;
        for (int i = 0; i < shelves.Count; i++)
        {
            var (_, shelf, used) = shelves[i];
            if (height > shelf || shelf > height + height / 4 + 4 || used + width > size) continue;
            if (best < 0 || shelf < shelves[best].Height) best = i;
        }

        if (best < 0)
        {
            if (width > size || bottom + height > size) return false;
            best = shelves.Count;
            shelves.Add((bottom, height, 0));
            bottom += height;
        }

        var chosen = shelves[best];
        (x, y) = (chosen.Used, chosen.Top);
        shelves[best] = chosen with { Used = chosen.Used + width };
        return true;
    }
}
