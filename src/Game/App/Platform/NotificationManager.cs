using System.Globalization;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Platform;

/// <summary>Reminds the player of the game: each evening, and some hours after he has played; each once a day at most.</summary>
public sealed class NotificationManager : Component
{
    private const string Channel = "referee_channel", DailyKey = "lastDailyNotifDate", EntryKey = "lastEntryReminder";

    private static readonly string[] allNotificationKeys =
        ["match_reminder", "bribe_available", "daily_tip", "headline_alert1", "fans_waiting", "corruption_rumor", "boss_calling"];

    public static INotificationService Service { get; set; } = new NoNotifications();

    /// <summary>The local time; tests set their own.</summary>
    public Func<DateTime> Now { get; init; } = static () => DateTime.Now;

    public void ScheduleDailyNotificationOncePerDay(int hour, int minute)
    {
        var now = Now();
        if (!IsFirstToday(DailyKey, now)) return;
        var at = now.Date.AddHours(hour).AddMinutes(minute);
        ScheduleLocalizedNotification("daily", GetRandomKey(), at > now ? at : at.AddDays(1));
    }

    public void ScheduleAppEntryReminderIfNotAlreadyToday(int hoursLater)
    {
        var now = Now();
        if (IsFirstToday(EntryKey, now)) ScheduleLocalizedNotification("entry", GetRandomKey(), now.AddHours(hoursLater));
    }

    protected override void OnFirstFrame()
    {
        if (!Service.IsAvailable) return;
        Service.RequestPermission(static granted => Log.Debug(granted ? "✅ Bildirim izni verildi." : "❌ Bildirim izni reddedildi."));
        Service.RegisterChannel(Channel, "Referee Notifications", "Notification channel for matches and offers");
        ScheduleDailyNotificationOncePerDay(20, 0);
        ScheduleAppEntryReminderIfNotAlreadyToday(2);
    }

    private static string GetRandomKey() => allNotificationKeys[Random.Shared.Next(allNotificationKeys.Length)];

    private static bool IsFirstToday(string marker, DateTime now)
    {
        string today = now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        if (Settings.GetText(marker) == today) return false;
        Settings.Set(marker, today);
        Settings.Save();
        return true;
    }

    /// <summary>
    /// Yesterday's call for this evening and today's own would come in the same minute, so a reminder that still
    /// waits gives way to its successor.
    /// </summary>
    private static void ScheduleLocalizedNotification(string name, string tableKey, DateTime at)
    {
        if (Texts.Find("NotificationTexts", tableKey) is not { } text) return;
        Service.Schedule(name, Channel, "Whistlemark", text, at);
        Log.Debug($"✅ Bildirim gönderildi: {text}");
    }
}
