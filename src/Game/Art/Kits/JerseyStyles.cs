using Whistlemark.Catalogue;

namespace Whistlemark.Art.Kits;

/// <summary>The match's own way of printing, with letters that can be read on every team's kit.</summary>
public static class JerseyStyles
{
    public static JerseyTextStyle ForMatch() => new()
    {
        OutlineWidth = 0.06f,
        NameFontSize = 0.056f,
        NumberFontSize = 0.25f,
        ShortsNumberFontSize = 0.085f,
        TeamTextColors = [.. Clubs.All.Select(static club => new TeamJerseyTextColor(club.Name)
        {
            NameColor = KitCut.InkOn(club.Kit), NumberColor = KitCut.InkOn(club.Kit),
        })],
    };
}
