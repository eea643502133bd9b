using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>
/// Milliseconds that processors spent on this program. Unlike those on the wall they change little when others use the machine too.
/// </summary>
internal static class ProcessorClock
{
    private const int WholeProcess = 2, ThisThread = 3;

    public static double Wall => Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;

    /// <summary>All cores together.</summary>
    public static double AllCores => OperatingSystem.IsLinux() ? Read(WholeProcess) : Environment.CpuUsage.TotalTime.TotalMilliseconds;

    /// <summary>The calling thread alone; wall time where the system doesn't tell.</summary>
    public static double Thread => OperatingSystem.IsLinux() ? Read(ThisThread) : Wall;

    private static double Read(int clock)
    {
        _ = clock_gettime(clock, out var time);
        return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
    }

    [DllImport("libc")]
    private static extern int clock_gettime(int clock, out Time time);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Time(long Seconds, long Nanoseconds);
}
