using System.Globalization;
using System.Runtime.CompilerServices;

namespace Whistlemark.Engine.Diagnostics;

/// <summary>An interpolated text that is only worked out while debug lines are written. The compiler makes it from $"...".</summary>
[InterpolatedStringHandler]
public ref struct DebugLine
{
    private DefaultInterpolatedStringHandler text;

    public DebugLine(int literalLength, int formattedCount, out bool isWanted)
    {
        isWanted = Log.Least == LogLevel.Debug;
        if (isWanted) text = new DefaultInterpolatedStringHandler(literalLength, formattedCount, CultureInfo.InvariantCulture);
    }

    public void AppendLiteral(string value) => text.AppendLiteral(value);

    public void AppendFormatted<T>(T value) => text.AppendFormatted(value);

    public void AppendFormatted<T>(T value, string? format) => text.AppendFormatted(value, format);

    internal string ToText() => text.ToStringAndClear();
}
