/*
 * Checks the rules that turn the player's choice, the device and its heat into a quality profile,
 * a frame rate and a resolution scale. Most cases call QualityRules directly with plain values and
 * need no running scene. Two tests go further: one sends a rate through FPSStabilizer to the
 * quality manager, the other applies profiles to a real Glow component.
 */
using Whistlemark.App.Quality;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Tests.App;

public sealed class QualityRulesTests
{
    /// <summary>
    /// The rate is the display's divided by a whole number and rounded, so that each picture stays
    /// for equally many refreshes. At 144 Hz that gives 144 / 5 = 28.8, or 29, then 144 / 3 = 48
    /// and 144 / 2 = 72. At 75 Hz, 75 is too fast for the 60 mode, and half of it, 37.5, becomes
    /// 38. On the displays here below 120 Hz the 120 mode gives the same as the 60 mode.
    /// </summary>
    [Theory]
    [InlineData(60, 30, 60, 60)]
    [InlineData(59.94, 30, 60, 60)]
    [InlineData(75, 25, 38, 38)]
    [InlineData(50, 25, 50, 50)]
    [InlineData(90, 30, 45, 45)]
    [InlineData(120, 30, 60, 120)]
    [InlineData(144, 29, 48, 72)]
    public void Pictures_stay_equally_long_on_every_display(double display, int at30, int at60, int at120)
    {
        int Rate(FrameRateMode mode) => QualityRules.ResolveFrameRate(mode, GraphicsQualityProfile.Auto, false, ThermalOverrideLevel.None, display);
        Assert.Equal((at30, at60, at120), (Rate(FrameRateMode.FPS30), Rate(FrameRateMode.FPS60), Rate(FrameRateMode.FPS120Experimental)));
    }

    /// <summary>
    /// The choice falls on the highest mode that isn't above the rate asked for: 45 gives 30, and
    /// 90 gives 60.
    /// </summary>
    [Theory]
    [InlineData(45, FrameRateMode.FPS30)]
    [InlineData(60, FrameRateMode.FPS60)]
    [InlineData(90, FrameRateMode.FPS60)]
    [InlineData(144, FrameRateMode.FPS120Experimental)]
    public void A_button_may_ask_for_any_rate(int asked, FrameRateMode expected)
    {
        using var folder = new CareerFolder();
        Runtime.Start(seed: 1);
        new SceneObject("Rates").Add<FPSStabilizer>().SetFPS(asked);
        Assert.Equal(expected, MobileQualityManager.Instance.SelectedFrameRateMode);
    }

    /// <summary>
    /// Memory matters only for Auto on a mobile device, and 0 isn't taken for little: it gives
    /// Medium like 6000. Safe mode or severe heat brings High down to Low, while a warning leaves
    /// it. BatterySaver stays even under both, so overruling doesn't lift a thriftier choice.
    /// </summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.Auto, false, ThermalOverrideLevel.None, true, 3000, GraphicsQualityProfile.Low)]
    [InlineData(GraphicsQualityProfile.Auto, false, ThermalOverrideLevel.None, true, 6000, GraphicsQualityProfile.Medium)]
    [InlineData(GraphicsQualityProfile.Auto, false, ThermalOverrideLevel.None, true, 0, GraphicsQualityProfile.Medium)]
    [InlineData(GraphicsQualityProfile.Auto, false, ThermalOverrideLevel.None, false, 3000, GraphicsQualityProfile.Medium)]
    [InlineData(GraphicsQualityProfile.High, true, ThermalOverrideLevel.None, false, 0, GraphicsQualityProfile.Low)]
    [InlineData(GraphicsQualityProfile.High, false, ThermalOverrideLevel.Severe, false, 0, GraphicsQualityProfile.Low)]
    [InlineData(GraphicsQualityProfile.High, false, ThermalOverrideLevel.Warning, false, 0, GraphicsQualityProfile.High)]
    [InlineData(GraphicsQualityProfile.BatterySaver, true, ThermalOverrideLevel.Severe, false, 0, GraphicsQualityProfile.BatterySaver)]
    public void The_machine_may_overrule_the_player(
        GraphicsQualityProfile selected, bool safe, ThermalOverrideLevel heat, bool mobile, long memory, GraphicsQualityProfile expected) =>
        Assert.Equal(expected, QualityRules.Resolve(selected, safe, heat, mobile, memory));

    /// <summary>
    /// Each case asks for 120 on a 120 Hz display, so whatever is lower comes from the rule. A heat
    /// warning, which leaves the profile alone, still halves the rate.
    /// </summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.High, false, ThermalOverrideLevel.Warning, 60)]
    [InlineData(GraphicsQualityProfile.High, true, ThermalOverrideLevel.None, 30)]
    [InlineData(GraphicsQualityProfile.BatterySaver, false, ThermalOverrideLevel.None, 30)]
    public void Heat_and_thrift_hold_the_rate_down(GraphicsQualityProfile selected, bool safe, ThermalOverrideLevel heat, int expected) =>
        Assert.Equal(expected, QualityRules.ResolveFrameRate(FrameRateMode.FPS120Experimental, selected, safe, heat, 120));

    /// <summary>
    /// Low scales 1080 lines by 0.85 to 918, and 720 lines not at all. For BatterySaver 800 lines
    /// stop at 0.9, which is exactly 720.
    /// </summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.Low, 1080, 0.85f)]
    [InlineData(GraphicsQualityProfile.Low, 720, 1f)]
    [InlineData(GraphicsQualityProfile.BatterySaver, 800, 0.9f)]
    [InlineData(GraphicsQualityProfile.High, 1080, 1f)]
    public void Small_screens_keep_720_lines(GraphicsQualityProfile profile, int shortEdge, float scale) =>
        Assert.Equal(scale, QualityRules.ResolutionScale(profile, shortEdge), 0.001f);

    /// <summary>
    /// Medium caps the quality at Medium and the scattering at 5, and starts the glow at 9 instead
    /// of 10. It only lowers: a glow built with VeryLow and 3 keeps both, and one built switched
    /// off stays off. Low switches the glow off but leaves its other values as built.
    /// </summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.High, GlowQuality.Ultra, 7f, true, GlowQuality.Ultra, 7f, 10f, true)]
    [InlineData(GraphicsQualityProfile.Medium, GlowQuality.Ultra, 7f, true, GlowQuality.Medium, 5f, 9f, true)]
    [InlineData(GraphicsQualityProfile.Medium, GlowQuality.VeryLow, 3f, true, GlowQuality.VeryLow, 3f, 9f, true)]
    [InlineData(GraphicsQualityProfile.Medium, GlowQuality.High, 3f, false, GlowQuality.Medium, 3f, 9f, false)]
    [InlineData(GraphicsQualityProfile.Low, GlowQuality.High, 7f, true, GlowQuality.High, 7f, 10f, false)]
    public void Glow_follows_the_profile_from_how_it_was_built(
        GraphicsQualityProfile profile, GlowQuality built, float scattering, bool isOn, GlowQuality quality, float reach, float from, bool glows)
    {
        Runtime.Start(seed: 1);
        var glow = new SceneObject("Glow").Add(new Glow { Quality = built, Scattering = scattering, Threshold = new(10f, 40f), Enabled = isOn });
        var bindings = new SceneObject("Quality").Add(new MobileQualitySceneBindings { glowComponents = [glow] });
        // Medium comes first to leave its marks. If the next profile started from the current
        // values, High would end with Medium, 5 and 9 instead of Ultra, 7 and 10.
        bindings.ApplyProfile(GraphicsQualityProfile.Medium);
        bindings.ApplyProfile(profile);
        Assert.Equal((quality, reach, from, glows), (glow.Quality, glow.Scattering, glow.Threshold.X, glow.Enabled));
    }
}
