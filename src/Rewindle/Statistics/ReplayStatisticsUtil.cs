/*
 * Turns byte counts into rounded numbers and unit names. GetMemorySizeSmallestUnit and
 * GetMemoryUnitString switch at the same limits, so their results for one amount belong together;
 * GetByteSizeString joins both in one text and goes up to GB.
 */
using System.Globalization;

namespace Rewindle.Statistics;

/// <summary>Byte counts as short texts.</summary>
public static class ReplayStatisticsUtil
{
    private const long KiloByteUnit = 1024;
    private const long MegaByteUnit = 1024 * KiloByteUnit;
    private const long GigaByteUnit = 1024 * MegaByteUnit;

    /// <summary>
    /// A limit itself still belongs to the smaller unit: 1024 stays 1024, while 1536 becomes 1.5.
    /// </summary>
    public static decimal GetMemorySizeSmallestUnit(decimal amount) => amount switch
    {
        > MegaByteUnit => Math.Round(amount / MegaByteUnit, 2),
        > KiloByteUnit => Math.Round(amount / KiloByteUnit, 2),
        _ => Math.Round(amount),
    };

    public static string GetMemoryUnitString(decimal amount) => amount switch
    {
        > MegaByteUnit => "MB",
        > KiloByteUnit => "KB",
        1 => "Byte",
        _ => "Bytes",
    };

    public static string GetByteSizeString(long bytes)
    {
        var (amount, unit) = bytes switch
        {
            > GigaByteUnit => (Math.Round((decimal)bytes / GigaByteUnit, 2), "GB"),
            > MegaByteUnit => (Math.Round((decimal)bytes / MegaByteUnit, 2), "MB"),
            > KiloByteUnit => (Math.Round((decimal)bytes / KiloByteUnit, 2), "KB"),
            _ => (bytes, "B"),
        };
        // The invariant culture gives a decimal point whatever the computer's language: 1536
        // becomes "1.5KB".
        return amount.ToString("0.##", CultureInfo.InvariantCulture) + unit;
    }
}
