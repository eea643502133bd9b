using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Many pictures of one size on a common sheet, so that everybody can be drawn in one call. A picture gets its tile
/// when somebody asks for it; when the sheet is full the one that was not asked for longest makes room.
/// </summary>
public sealed class TextureAtlas : Texture
{
    private const int MinFilter = 0x2801, MagFilter = 0x2800, Linear = 0x2601, LinearMipmaps = 0x2703, MaxLevel = 0x813D;
    private readonly int tileSize;
    private readonly int columns;
    private readonly Tile[] tiles;
    private readonly List<int> changed = [];
    private uint sheet;

    public TextureAtlas(string name, int tileSize, int columns, int rows) : base(name, tileSize * columns, tileSize * rows)
    {
        (this.tileSize, this.columns) = (tileSize, columns);
        tiles = new Tile[columns * rows];
    }

    internal override uint GpuId
    {
        get
        {
            if (sheet == 0 || changed.Count > 0) BringUpToDate();
            return sheet;
        }
    }

    /// <summary>Number of the picture's tile, from the top left on, row by row.</summary>
    public int TileOf(Texture picture)
    {
        int oldest = 0;
        for (int i = 0; i < tiles.Length; i++)
        {
            if (tiles[i].Picture == picture)
            {
                tiles[i].AskedFor = RenderWorld.Picture;
                return i;
            }

            if (tiles[i].AskedFor < tiles[oldest].AskedFor) oldest = i;
        }

        tiles[oldest] = new Tile(picture) { AskedFor = RenderWorld.Picture };
        changed.Add(oldest);
        return oldest;
    }

    public override void Destroy()
    {
        GpuTrash.Add(GpuTrash.Kind.Texture, sheet);
        sheet = 0;
        base.Destroy();
    }

    private unsafe void BringUpToDate()
    {
        if (sheet == 0) sheet = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
        foreach (int tile in changed)
        {
            fixed (byte* data = Fitted(tiles[tile].Picture!))
                Rlgl.UpdateTexture(sheet, tile % columns * tileSize, tile / columns * tileSize, tileSize, tileSize, PixelFormat.UncompressedR8G8B8A8, data);
        }

        changed.Clear();
        int levels = 0;
        Rlgl.GenTextureMipmaps(sheet, Width, Height, PixelFormat.UncompressedR8G8B8A8, &levels);
        // Smaller copies than these would mix neighbouring tiles.
        Rlgl.TextureParameters(sheet, MaxLevel, Math.Max(0, (int)Math.Log2(tileSize) - 4));
        Rlgl.TextureParameters(sheet, MinFilter, LinearMipmaps);
        Rlgl.TextureParameters(sheet, MagFilter, Linear);
    }

    /// <summary>The picture's pixels at the size of a tile.</summary>
    private byte[] Fitted(Texture picture)
    {
        byte[] from = picture.Pixels;
        if (picture.Width == tileSize && picture.Height == tileSize) return from;
        byte[] fitted = new byte[tileSize * tileSize * 4];
        for (int y = 0; y < tileSize; y++)
        {
            for (int x = 0; x < tileSize; x++)
            {
                int source = (y * picture.Height / tileSize * picture.Width + x * picture.Width / tileSize) * 4;
                from.AsSpan(source, 4).CopyTo(fitted.AsSpan((y * tileSize + x) * 4));
            }
        }

        return fitted;
    }

    private record struct Tile(Texture? Picture)
    {
        public int AskedFor { get; set; }
    }
}
