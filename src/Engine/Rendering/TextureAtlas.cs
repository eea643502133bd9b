using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Many pictures of one size on a common sheet, so that everybody can be drawn in one call. A picture gets its tile
/// when somebody asks for it; when the sheet is full the one that was not asked for longest makes room.
/// </summary>
public sealed class TextureAtlas : Texture
{
    private const int MinFilter = 0x2801, MagFilter = 0x2800, Linear = 0x2601, LinearMipmaps = 0x2703, MaxLevel = 0x813D;
    private const double SmallestTile = 12;
    private readonly int tileSize;
    private readonly Tile[] tiles;
    private readonly List<int> changed = [];
    private uint sheet;
    private int sheetTile;

    public TextureAtlas(string name, int tileSize, int columns, int rows) : base(name, tileSize * columns, tileSize * rows)
    {
        (this.tileSize, Columns, Rows) = (tileSize, columns, rows);
        tiles = new Tile[columns * rows];
    }

    public int Columns { get; }

    public int Rows { get; }

    internal override uint GpuId
    {
        get
        {
            if (sheet == 0 || changed.Count > 0 || sheetTile != WantedTile) BringUpToDate();
            return sheet;
        }
    }

    private int WantedTile => RenderQuality.CoarseTextures ? tileSize / 2 : tileSize;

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
        int size = WantedTile, width = Width / tileSize * size, height = Height / tileSize * size;
        if (sheet == 0 || sheetTile != size)
        {
            // A sheet of another size takes in everybody anew.
            GpuTrash.Add(GpuTrash.Kind.Texture, sheet);
            sheet = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
            sheetTile = size;
            changed.Clear();
            for (int tile = 0; tile < tiles.Length; tile++)
                if (tiles[tile].Picture.IsAlive()) changed.Add(tile);
        }

        foreach (int tile in changed)
        {
            var picture = tiles[tile].Picture!;
            fixed (byte* data = Fitted(picture, size))
                Rlgl.UpdateTexture(sheet, tile % Columns * size, tile / Columns * size, size, size, PixelFormat.UncompressedR8G8B8A8, data);
            picture.LetGoOfPixels();
        }

        changed.Clear();
        int levels = 0;
        Rlgl.GenTextureMipmaps(sheet, width, height, PixelFormat.UncompressedR8G8B8A8, &levels);
        // Smaller copies than these would mix neighbouring tiles.
        Rlgl.TextureParameters(sheet, MaxLevel, Math.Max(0, (int)Math.Log2(size / SmallestTile)));
        Rlgl.TextureParameters(sheet, MinFilter, LinearMipmaps);
        Rlgl.TextureParameters(sheet, MagFilter, Linear);
    }

    /// <summary>The picture's pixels at the size of a tile, each the mean of those it stands for.</summary>
    private static byte[] Fitted(Texture picture, int size)
    {
        byte[] from = picture.Pixels;
        if (picture.Width == size && picture.Height == size) return from;
        byte[] fitted = new byte[size * size * 4];
        int across = Math.Max(1, picture.Width / size), down = Math.Max(1, picture.Height / size);
        for (int y = 0, at = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++, at += 4)
            {
                int first = (y * picture.Height / size * picture.Width + x * picture.Width / size) * 4;
                for (int part = 0; part < 4; part++)
                {
                    int sum = 0;
                    for (int row = 0; row < down; row++)
                        for (int column = 0; column < across; column++) sum += from[first + (row * picture.Width + column) * 4 + part];
                    fitted[at + part] = (byte)(sum / (across * down));
                }
            }
        }

        return fitted;
    }

    private record struct Tile(Texture? Picture)
    {
        public int AskedFor { get; set; }
    }
}
