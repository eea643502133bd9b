using Whistlemark.Art.Stadium;
using Whistlemark.Catalogue;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The sign before a team's name: a nation's flag, or a club's two colours.</summary>
public sealed class TeamBadge : Graphic
{
    private const float FlagWidth = 1.3f, FlagHeight = 0.84f;

    private static readonly Sprite edge =
        new(12f, 12f, static brush => brush.Outline(0f, 0f, 12f, 12f, 2f, 1f, Look.Ink900.WithOpacity(0.55f))) { Border = 4f };

    public required string Team { get; set; }

    /// <summary>Paints the sign into a square; a flag is wider than that and lower.</summary>
    public static void Paint(Painter painter, string team, float x, float y, float size)
    {
        if (NationFlags.All.TryGetValue(team, out var cloth) && cloth.MainTexture is { } flag)
        {
            float width = size * FlagWidth, height = size * FlagHeight, left = x + (size - width) / 2f, top = y + (size - height) / 2f;
            painter.Picture(flag, left, top, width, height, Colour.White);
            painter.Sprite(edge, left - 0.5f, top - 0.5f, width + 1f, height + 1f, Colour.White);
        }
        else if (Clubs.Find(team) is { } club)
        {
            ClubSwatch.Paint(painter, club.Kit.Shirt, club.Kit.Second, x, y, size);
        }
    }

    protected override void Paint(Painter painter) => Paint(painter, Team, 0f, 0f, painter.Height);
}
