using System.Reflection;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Tests.Refereeing;

namespace Whistlemark.Tests.Match;

/// <summary>Whoever referees all evening has as much memory left as at the beginning.</summary>
public sealed class LeftoversTests : RefereeingTest
{
    private static readonly FieldInfo[] collections =
    [
        .. new[] { typeof(Runtime), typeof(Rewindle.ReplayManager), typeof(Whistlemark.Match.MatchDataTransfer) }
            .SelectMany(static type => type.Assembly.GetTypes()).Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(static field => CountOf(field.FieldType) is not null),
    ];

    [Fact]
    public void No_list_that_outlives_a_match_grows_from_one_to_the_next()
    {
        PlayAndLeave();
        PlayAndLeave();
        int[] before = Array.ConvertAll(collections, Count);
        PlayAndLeave();
        int[] after = Array.ConvertAll(collections, Count);
        Assert.Empty(collections.Where((_, i) => after[i] > before[i]).Select(static field => $"{field.DeclaringType}.{field.Name}: {Count(field)}"));
    }

    private static void PlayAndLeave()
    {
        Play();
        Wait(10f);
        SceneManager.Load("Empty");
        Wait(0.1f);
    }

    private static PropertyInfo? CountOf(Type type) => type.GetProperty("Count", typeof(int));

    private static int Count(FieldInfo field) => field.GetValue(null) is { } list ? (int)CountOf(field.FieldType)!.GetValue(list)! : 0;
}
