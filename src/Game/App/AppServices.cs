using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.App.Notices;
using Whistlemark.App.Options;
using Whistlemark.App.Quality;
using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App;

/// <summary>What lives as long as the game: made before the first scene, and kept through every load.</summary>
public static class AppServices
{
    /// <summary>Makes the services; call it between the start of the runtime and the first scene. A match without a screen does without them.</summary>
    public static void Create()
    {
        PlayerLanguage.Restore();
        new SceneObject("AppEvents").Add<AppEvents>();
        _ = MobileQualityManager.Instance;
        new SceneObject("BootTime").Add<BootTime>();
        new SceneObject("AdsManager").Add<AdsManager>();
        LoadingScreen.Create();
        SoundSettings.Apply();
        InterfaceVoice.Create();
        PendingResult.Finish();
    }

    /// <summary>What the game does wherever the player is.</summary>
    private sealed class AppEvents : Component
    {
        protected override void OnCreate()
        {
            SceneManager.KeepAcrossLoads(Owner);
            SceneManager.SceneLoaded += ApplyLookSpeed;
            SafeFile.KeptAside += TellOfLostFile;
        }

        protected override void OnDestroy()
        {
            SceneManager.SceneLoaded -= ApplyLookSpeed;
            SafeFile.KeptAside -= TellOfLostFile;
        }

        private static void ApplyLookSpeed(Scene scene) => LookSpeed.Apply();

        private static void TellOfLostFile(string file) => MainThread.Post(static () => Notice.Show(Texts.Get("UITexts", "file_unreadable")));
    }
}
