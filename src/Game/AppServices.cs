using Whistlemark.App;
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.App.Notices;
using Whistlemark.App.Quality;
using Whistlemark.Career;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark;

/// <summary>What lives as long as the game: made before the first scene, and kept through every load.</summary>
public static class AppServices
{
    /// <summary>Makes the services; call it between the start of the runtime and the first scene. A match without a screen does without them.</summary>
    public static void Create()
    {
        // First of all: already the first file that is read may be damaged.
        new SceneObject("AppEvents").Add<AppEvents>();
        PlayerLanguage.Restore();
        _ = MobileQualityManager.Instance;
        new SceneObject("BootTime").Add<BootTime>();
        new SceneObject("AdsManager").Add<AdsManager>();
        LoadingScreen.Create();
        SoundSettings.Apply();
        InterfaceVoice.Create();
    }

    /// <summary>What the game does wherever the player is.</summary>
    private sealed class AppEvents : Component
    {
        protected override void OnCreate()
        {
            SceneManager.KeepAcrossLoads(Owner);
            SceneManager.LoadFailed += TellOfFailedLoad;
            SafeFile.KeptAside += TellOfDamagedFile;
            SafeFile.NotWritten += TellOfFullDisk;
        }

        protected override void OnDestroy()
        {
            SceneManager.LoadFailed -= TellOfFailedLoad;
            SafeFile.KeptAside -= TellOfDamagedFile;
            SafeFile.NotWritten -= TellOfFullDisk;
        }

        private static void TellOfFailedLoad(SceneDefinition scene, Exception error) => Tell("load_failed");

        private static void TellOfDamagedFile(string file, bool restored) => Tell(restored ? "file_unreadable" : "file_lost");

        /// <summary>The result screen says it itself, for as long as it lasts.</summary>
        private static void TellOfFullDisk(string file)
        {
            if (SceneManager.Find<MatchResultScene>() is null) Tell("file_unwritten");
        }

        private static void Tell(string key) => MainThread.Post(() => Notice.Show(Texts.Get("UITexts", key)));
    }
}
