namespace Whistlemark.Engine.Diagnostics;

public enum LogLevel
{
    Debug,
    Info,
    Warning,
    Error,

    /// <summary>As <see cref="Log.Least"/>: not even errors.</summary>
    None,
}

/// <summary>
/// The game's log. Info, warnings and errors go to the console; debug lines only where somebody asked for them.
/// </summary>
public static class Log
{
    /// <summary>Lines below this level are dropped.</summary>
    public static LogLevel Least { get; set; } =
        Environment.GetEnvironmentVariable("WHISTLEMARK_LOG") == "debug" ? LogLevel.Debug : LogLevel.Info;

    /// <summary>Every line that is written, with the object it speaks of.</summary>
    public static event Action<LogLevel, string, object?>? Written;

    public static void Debug(string message, object? about = null) => Write(LogLevel.Debug, message, about);

    /// <summary>Where nobody asked for debug lines, the text isn't even put together.</summary>
    public static void Debug(DebugLine message, object? about = null)
    {
        if (Least == LogLevel.Debug) Write(LogLevel.Debug, message.ToText(), about);
    }

    public static void Info(string message, object? about = null) => Write(LogLevel.Info, message, about);

    public static void Warn(string message, object? about = null) => Write(LogLevel.Warning, message, about);

    public static void Error(string message, object? about = null) => Write(LogLevel.Error, message, about);

    private static void Write(LogLevel level, string message, object? about)
    {
        if (level < Least) return;
        var output = level >= LogLevel.Warning ? Console.Error : Console.Out;
        output.WriteLine(level >= LogLevel.Warning ? $"{level}: {message}" : message);
        Written?.Invoke(level, message, about);
    }
}
