/*
 * Makes one scene for each league index found among the clubs and lines up a person in the kit of
 * every club in that league. Build works out a grid from the number of clubs, fits a flat camera
 * to it and then fills it row by row.
 */
using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Bench.Scenes;

/// <summary>Every kit of a competition side by side: "Kits0" to "Kits15".</summary>
public static class KitsDemo
{
    public static IEnumerable<SceneDefinition> Definitions =>
        Clubs.All.Select(static club => club.LeagueIndex).Distinct().Select(static league => new SceneDefinition($"Kits{league}", _ => Build(league)));

    private static void Build(int league)
    {
        var clubs = Clubs.Of(league).ToArray();
        // Far more columns than rows, as people are tall and the screen is wide: 18 clubs give the
        // root of 46.8, rounded up to 7 columns, and so 3 rows.
        int columns = (int)MathF.Ceiling(MathF.Sqrt(clubs.Length * 2.6f));
        var camera = new SceneObject("Camera");
        camera.Transform.Position = new Vector3(0f, 0f, 30f);
        camera.Transform.Rotation = Rotations.Euler(0f, 180f, 0f);
        int rows = (clubs.Length + columns - 1) / columns;
        camera.Add(new Camera { Orthographic = true, OrthographicSize = MathF.Max(rows * 1.1f, columns * 0.5f * 9f / 16f) });

        for (int i = 0; i < clubs.Length; i++)
        {
            var person = new SceneObject(clubs[i].Name);
            // The camera looks back along z, so x falls as the column rises to put the first club
            // on the left.
            person.Transform.Position = new Vector3((columns - 1) * 0.5f - i % columns, rows - 2f - i / columns * 2.1f, 0f);
            var body = Footballer.AddTo(person, Person.Named(clubs[i].Name, clubs[i].People), Outfit.Of(clubs[i]));
            body.Animator.Controller = Art.Animation.People.Player;
        }
    }
}
