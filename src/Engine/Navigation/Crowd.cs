using System.Numerics;

namespace Whistlemark.Engine.Navigation;

/// <summary>Keeps agents that care about each other from walking through one another.</summary>
internal static class Crowd
{
    /// <summary>How far ahead an agent looks for others, beyond touching distance.</summary>
    private const float Foresight = 0.8f;

    /// <summary>Takes out of a velocity what leads into others, and steps aside for those who come first.</summary>
    public static Vector3 GiveWay(NavigationAgent self, Vector3 velocity)
    {
        var place = self.NextPosition;
        float speed = velocity.Length();
        var agents = NavigationWorld.Agents;
        for (int i = 0; i < agents.Count; i++)
        {
            var other = agents[i];
            if (other == self || other.Avoidance == Avoidance.None) continue;
            var way = (other.NextPosition - place).Flat();
            float touching = self.Radius + other.Radius;
            float distance = way.Length();
            if (distance > touching + Foresight || distance < 1e-4f) continue;
            way /= distance;
            float closing = Vector3.Dot(velocity, way);
            if (closing <= 0f) continue;

            float blocked = 1f - Scalars.ShareOf(touching, touching + Foresight, distance);
            velocity -= way * (closing * blocked);
            if (other.AvoidancePriority > self.AvoidancePriority) continue;
            // Past him on the side on which the way already leads, or on the right.
            var aside = new Vector3(way.Z, 0f, -way.X);
            if (Vector3.Dot(velocity, aside) < -0.01f) aside = -aside;
            velocity += aside * (closing * blocked * 0.5f);
        }

        return Vectors.ClampLength(velocity, speed);
    }
}
