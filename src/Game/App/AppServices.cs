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
    /// <summary>Makes the services part of every start of the runtime. A match without a screen does without them.</summary>
    public static void Install()
    {
        Runtime.Starting -= Create;
        Runtime.Starting += Create;
    }

    private static void Create()
    {
        PlayerLanguage.Restore();
        SafeFile.KeptAside -= TellOfLostFile;
        SafeFile.KeptAside += TellOfLostFile;

        SceneManager.SceneLoaded -= ApplyLookSpeed;
        SceneManager.SceneLoaded += ApplyLookSpeed;

        _ = MobileQualityManager.Instance;
        new SceneObject("BootTime").Add<BootTime>();
        new SceneObject("AdsManager").Add<AdsManager>();
        LoadingScreen.Create();
        SoundSettings.Apply();
        InterfaceVoice.Create();
        PendingResult.Finish();
    }

    private static void ApplyLookSpeed(Scene scene) => LookSpeed.Apply();

    private static void TellOfLostFile(string file) => MainThread.Post(static () => Notice.Show(Texts.Get("UITexts", "file_unreadable")));
}
