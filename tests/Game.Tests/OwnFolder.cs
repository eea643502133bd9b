using System.Runtime.CompilerServices;
using Whistlemark.Bench.Season;

namespace Whistlemark.Tests;

/// <summary>No test depends on the settings and the career of whoever runs it, or changes them.</summary>
internal static class OwnFolder
{
    [ModuleInitializer]
    internal static void Open()
    {
        var folder = new CareerFolder();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Dispose();
    }
}
