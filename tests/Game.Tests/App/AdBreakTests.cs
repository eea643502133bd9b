/*
 * Checks that a break for an advertisement ends in exactly one callback, or in none if it was
 * refused. The constructor puts a FakeService into the static AdsManager before creating the
 * manager, so the manager loads from the fake. Outcome starts a break, plays a list of events on
 * the fake's latest ad and returns the only answer heard. Time passes only through Pass, which
 * steps the runtime.
 */
using Whistlemark.App.Advertising;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Tests.App;

public sealed class AdBreakTests : IDisposable
{
    private readonly IAdService serviceBefore = AdsManager.Service;
    private readonly FakeService service = new();
    private readonly AdsManager ads;

    public AdBreakTests()
    {
        AdsManager.Service = service;
        Runtime.Start(seed: 1);
        ads = new SceneObject("AdsManager").Add<AdsManager>();
        Pass(0.5f);
    }

    public void Dispose()
    {
        ads.Owner.Destroy();
        // The fake stays in place for one more step after the destruction, so that anything the
        // manager still does then doesn't reach the earlier service.
        Runtime.Step();
        AdsManager.Service = serviceBefore;
    }

    /// <summary>Whatever an advertisement does, in whatever order: the caller hears of it exactly once.</summary>
    [Theory]
    [InlineData("earn close", "good", "good", "good")]
    [InlineData("close wait:0.2 earn", "good", "good", "good")]
    [InlineData("close wait:1 earn", "good", "bad", "bad")]
    [InlineData("close close", "good", "bad", "bad")]
    [InlineData("fail close", "bad", "bad", "bad")]
    [InlineData("earn fail", "bad", "bad", "bad")]
    [InlineData("wait:11", "bad", "bad", "bad")]
    [InlineData("watch wait:60 earn close", "good", "good", "good")]
    public void Every_break_ends_in_one_outcome(string events, string interstitial, string coin, string matchEnd)
    {
        // An interstitial is good once it closes, but a reward must be earned. Earning 0.2 seconds
        // after the close still counts, while a second after is too late. A failure outweighs a
        // reward already earned. An ad that never gets on screen fails within 11 seconds, yet one
        // being watched may take 60.
        Assert.Equal(interstitial, Outcome(events, ads.TryShowInterstitial));
        Assert.Equal(coin, Outcome(events, ads.TryShowRewardedCoin));
        Assert.Equal(matchEnd, Outcome(events, ads.TryShowMatchEnd2x));
        // A second coin break shows that the one before left nothing behind, and that a new ad was
        // loaded.
        Assert.Equal(coin, Outcome(events, ads.TryShowRewardedCoin));
    }

    [Fact]
    public void A_request_that_fails_at_once_still_ends_the_break()
    {
        service.ThrowsOnShow = true;
        // The rewarded break is accepted and then reports bad. The interstitial below returns
        // false and still reports bad, so a caller must not take false to mean silence.
        Assert.Equal("bad", Outcome("", ads.TryShowRewardedCoin));
        var heard = new List<string>();
        Assert.False(ads.TryShowInterstitial(() => heard.Add("good"), () => heard.Add("bad")));
        Assert.Equal(["bad"], heard);
    }

    [Fact]
    public void A_refused_break_calls_nobody_back()
    {
        var heard = new List<string>();
        // Nothing ever closes this ad, so its break is still running when the next two ask. It
        // also shows that both callbacks may be null.
        Assert.True(ads.TryShowRewardedCoin(null, null));
        Pass(0.1f);
        Assert.False(ads.TryShowRewardedCoin(() => heard.Add("second"), () => heard.Add("second")));
        Assert.False(ads.TryShowInterstitial(() => heard.Add("interstitial")));

        service.IsReachable = false;
        Assert.False(ads.TryShowMatchEnd2x(() => heard.Add("offline"), () => heard.Add("offline")));
        Pass(1f);
        Assert.Empty(heard);
    }

    [Fact]
    public void Without_consent_nothing_is_loaded_until_it_is_given()
    {
        // The manager from the constructor has to go first, since a second one would give way to
        // it. It has loaded already, which is why the count is set back to 0.
        ads.Owner.Destroy();
        Runtime.Step();
        service.CanRequestAds = false;
        service.Loads = 0;
        var postponed = new SceneObject("AdsManager").Add<AdsManager>();
        Pass(1f);
        Assert.False(postponed.IsInitialized);
        Assert.Equal(0, service.Loads);

        service.CanRequestAds = true;
        // Consent alone starts nothing here; the test calls Init again once it is given.
        postponed.Init();
        Pass(1f);
        Assert.True(postponed.IsRewardCoinReady());
        postponed.Owner.Destroy();
    }

    [Fact]
    public void A_second_manager_goes_without_harming_the_first()
    {
        new SceneObject("AdsManager").Add<AdsManager>();
        Pass(0.1f);
        // The newcomer removes itself, and the shared instance and its loaded ad stay as they
        // were.
        Assert.Same(ads, AdsManager.I);
        Assert.True(ads.IsInterstitialReady());
    }

    private string Outcome(string events, Func<Action?, Action?, bool> show)
    {
        var heard = new List<string>();
        Assert.True(show(() => heard.Add("good"), () => heard.Add("bad")));
        // The ad is fetched once, so the events go to the one that was shown even if the manager
        // loads another meanwhile.
        var ad = service.Last!;
        foreach (string what in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (what.StartsWith("wait:", StringComparison.Ordinal)) Pass(float.Parse(what[5..]));
            else ad.Do(what);
        }

        // The extra second lets a late answer come in, and Single fails on none as well as on two.
        Pass(1f);
        return Assert.Single(heard);
    }

    /// <summary>
    /// Counts 60 steps to the second, so half a second is 30 steps.
    /// </summary>
    private static void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++) Runtime.Step();
    }
}
