using System.Numerics;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The front edge of a stand as seen from above. Everything behind it is made by moving this line outwards,
/// away from the pitch; round a corner the rows grow longer, as they do in a real bowl.
/// </summary>
internal sealed class StandLine
{
    private readonly List<Post> posts = [];

    /// <summary>A place on the line, where sections meet. An aisle may climb the stand there.</summary>
    private readonly record struct Post(Vector2 Root, Vector2 Outward, float Reach, bool Aisle);

    public int Sections => posts.Count - 1;

    /// <summary>A bowl without a gap: a rectangle with round corners.</summary>
    public static StandLine Ring(Vector2 centre, Vector2 half, float radius, int longBays, int shortBays, int cornerSteps)
    {
        var line = new StandLine();
        var inner = half - new Vector2(radius);
        for (int corner = 0; corner < 4; corner++)
        {
            // Anticlockwise from the corner of high x and high z; each corner leads into the side after it.
            var turn = centre + inner * CornerSigns(corner);
            for (int step = 0; step <= cornerSteps; step++)
            {
                float angle = (corner + step / (float)cornerSteps) * MathF.PI / 2f;
                line.posts.Add(new Post(turn, new Vector2(MathF.Cos(angle), MathF.Sin(angle)), radius, step % 3 == 0));
            }

            var next = centre + inner * CornerSigns(corner + 1);
            float sideAngle = (corner + 1) * MathF.PI / 2f;
            var outward = new Vector2(MathF.Cos(sideAngle), MathF.Sin(sideAngle));
            int bays = corner % 2 == 0 ? shortBays : longBays;
            for (int bay = 1; bay < bays; bay++)
                line.posts.Add(new Post(Vector2.Lerp(turn, next, bay / (float)bays), outward, radius, true));
        }

        line.posts.Add(line.posts[0]);
        return line;
    }

    /// <summary>A stand of its own along one side. Seen from the pitch it runs from right to left.</summary>
    public static StandLine Straight(Vector2 from, Vector2 to, int bays)
    {
        var way = Vector2.Normalize(to - from);
        var outward = new Vector2(way.Y, -way.X);
        var line = new StandLine();
        for (int bay = 0; bay <= bays; bay++)
            line.posts.Add(new Post(Vector2.Lerp(from, to, bay / (float)bays), outward, 0f, bay > 0 && bay < bays));
        return line;
    }

    /// <summary>The point of a post at a distance behind the front edge.</summary>
    public Vector2 At(int post, float behind) => posts[post].Root + posts[post].Outward * (posts[post].Reach + behind);

    public Vector3 At(int post, float behind, float height)
    {
        var place = At(post, behind);
        return new Vector3(place.X, height, place.Y);
    }

    public bool HasAisle(int post) => posts[post].Aisle;

    public Vector2 Outward(int post) => posts[post].Outward;

    private static Vector2 CornerSigns(int corner) => (corner % 4) switch
    {
        0 => new Vector2(1f, 1f),
        1 => new Vector2(-1f, 1f),
        2 => new Vector2(-1f, -1f),
        _ => new Vector2(1f, -1f),
    };
}
