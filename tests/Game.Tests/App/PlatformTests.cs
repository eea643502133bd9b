/*
 * Checks when reminders are scheduled and when the shop is asked for a review. Both managers do
 * their work once they are in a scene and the runtime steps, so each visit is played by adding a
 * new one. The fakes take the place of static services, and each test puts a service that does
 * nothing back at its end.
 */
using Whistlemark.App.Platform;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Tests.Career;

namespace Whistlemark.Tests.App;

public sealed class PlatformTests : CareerTest
{
    /// <summary>
    /// The daily reminder comes at 20:00, and at exactly 20:00 it is already the next day's. The
    /// entry reminder comes two hours after opening, past midnight if need be: 23:00 gives 01:00.
    /// </summary>
    [Theory]
    [InlineData("2026-05-01 09:00", "2026-05-01 20:00", "2026-05-01 11:00")]
    [InlineData("2026-05-01 20:00", "2026-05-02 20:00", "2026-05-01 22:00")]
    [InlineData("2026-05-01 23:00", "2026-05-02 20:00", "2026-05-02 01:00")]
    public void Reminders_come_once_a_day_and_a_later_one_takes_the_waiting_ones_place(string opened, string daily, string entry)
    {
        var sent = new FakeNotifications();
        NotificationManager.Service = sent;
        var now = DateTime.Parse(opened);
        Open();
        Open();
        Assert.Equal([("daily", DateTime.Parse(daily)), ("entry", DateTime.Parse(entry))], sent.Waiting.Select(static pair => (pair.Key, pair.Value)).Order());
        // Two visits on one day schedule two reminders in all, not four.
        Assert.Equal(2, sent.Count);

        // The manager reads the time through this captured variable, so changing it is enough to
        // move the next visit to noon of the following day.
        now = now.AddDays(1).Date.AddHours(12);
        Open();
        Assert.Equal(now.Date.AddHours(20), sent.Waiting["daily"]);
        NotificationManager.Service = new NoNotifications();

        void Open()
        {
            new SceneObject("Home").Add(new NotificationManager { Now = () => now });
            Runtime.Step();
        }
    }

    [Fact]
    public void The_shop_asks_after_two_matches_then_every_five_and_three_times_at_most()
    {
        var shop = new FakeShop();
        InAppReviewManager.Service = shop;
        var asked = new List<int>();
        for (int played = 0; played < 30; played++)
        {
            Change(profile => profile.matchesPlayed = played);
            // The fake counts a request before it answers, so an attempt that fails is listed too.
            int before = shop.Asked;
            new SceneObject("Scene").Add(new InAppReviewManager());
            Runtime.Step();
            Runtime.Step();
            if (shop.Asked > before) asked.Add(played);
        }

        InAppReviewManager.Service = new NoShop();
        // The first attempt at 2 fails and doesn't count.
        Assert.Equal([2, 3, 8, 13], asked);
    }

    private sealed class FakeNotifications : INotificationService
    {
        public Dictionary<string, DateTime> Waiting { get; } = [];
        public int Count { get; private set; }
        public bool IsAvailable => true;

        /// <summary>
        /// Permission is refused whenever it is asked for, and the test expects both reminders all
        /// the same.
        /// </summary>
        public void RequestPermission(Action<bool> answer) => answer(false);

        public void RegisterChannel(string id, string name, string description)
        {
        }

        /// <summary>
        /// The name is the key, so a later reminder replaces the one that waits, while Count goes
        /// on counting every call.
        /// </summary>
        public void Schedule(string name, string channel, string title, string text, DateTime at)
        {
            Count++;
            Waiting[name] = at;
        }
    }

    private sealed class FakeShop : IReviewService
    {
        public int Asked { get; private set; }
        public bool IsAvailable => true;

        public void Ask(Action<string?> answer) => answer(++Asked == 1 ? "busy" : null);
    }
}
