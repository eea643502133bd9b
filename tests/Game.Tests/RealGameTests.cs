using System.Diagnostics;
using Whistlemark.Bench;

namespace Whistlemark.Tests;

/// <summary>The game as it is played: in a process and a window of its own, on the virtual display that ./test provides.</summary>
public sealed class RealGameTests : IDisposable
{
    /// <summary>Only ends a game that hangs: a slow machine needs a fraction of it.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromMinutes(10);

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whistlemark-tour-");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public Task A_new_player_referees_a_match_and_quits() => RunBench("tour", folder.FullName);

    [Fact]
    public Task Every_shader_compiles_and_the_older_match_is_drawn() => RunBench("shaders");

    private static async Task RunBench(params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Verb).Assembly.Location, .. words]) { RedirectStandardOutput = true, RedirectStandardError = true };
        using var game = Process.Start(start)!;
        var said = Task.WhenAll(game.StandardError.ReadToEndAsync(), game.StandardOutput.ReadToEndAsync());
        bool hasEnded = game.WaitForExit(patience);
        if (!hasEnded) game.Kill(entireProcessTree: true);
        string log = string.Concat(await said);
        Assert.True(hasEnded, $"The game never ended.\n{log}");
        Assert.True(game.ExitCode == 0, $"The game ended with {game.ExitCode}.\n{log}");
    }
}
