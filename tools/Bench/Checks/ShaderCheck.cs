/*
 * Checks that shader programs compile and that each embedded shader file belongs to a known one.
 * Run opens a window on High, has Draw show three scenes that need seldom used shaders, and leaves
 * the remaining programs to CompileTheRest. Failures are reported through the log, where a handler
 * turns any error into a flag that decides the exit code.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Whistlemark.App.Quality;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Bench.Checks;

/// <summary>A shader is only compiled when something is drawn with it, and some are seldom needed.</summary>
internal static class ShaderCheck
{
    public const string Help = """
        (nothing more)                        draws snow, rain and the older match on High, and compiles every other shader too
        """;

    /// <summary>
    /// Types and shader files are both looked for in these two assemblies, so a shader kept in a
    /// third would go unnoticed.
    /// </summary>
    private static readonly Assembly[] homes = [typeof(ShaderProgram).Assembly, typeof(SceneCatalogue).Assembly];

    public static int Run(Arguments arguments)
    {
        bool hasFailed = false;
        // Listens before the window opens, so errors during the start count too. An error doesn't
        // stop the check, and later ones are still reported.
        Log.Written += (level, _, _) => hasFailed |= level == LogLevel.Error;
        Settings.Set(MobileQualityManager.GraphicsQualityPrefKey, (int)GraphicsQualityProfile.High);
        MobileQualityManager.PrepareWindow();
        GameWindow.Open("Whistlemark bench", WindowSize.LeastWidth, WindowSize.LeastHeight);
        Runtime.Start(seed: 1);
        AppServices.Create();
        SceneCatalogue.Register();

        // Shadows are painted with the ground's shader: each ground has programs of its own for them.
        Draw("Divere", "--weather", "snow");
        Draw("Divere", "--weather", "rain", "--time", "night");
        Draw("Veterans");
        if (!WindowPicture.ShowsGrass()) Log.Error("The window doesn't show the older match.");

        CompileTheRest();
        GameWindow.Close();
        return hasFailed ? 1 : 0;
    }

    private static void Draw(string scene, params string[] day)
    {
        MatchDay.Prepare(new Arguments(day));
        if (!SceneManager.Load(scene)) Log.Error($"{scene} can't be loaded.");
        Runtime.Step();
        MatchDay.PassKitCheck();
        for (int i = 0; i < 60; i++) Runtime.Step();
        GameWindow.StepAndDraw();
        GameWindow.Draw();
    }

    private static void CompileTheRest()
    {
        // A program is only known once the type that keeps it has been used.
        foreach (var type in homes.SelectMany(static home => home.GetTypes()).Where(KeepsShader)) RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        // Must name files just as the assemblies name their resources, for the comparison below
        // goes by equal text.
        var compiled = ShaderProgram.CompileAll();
        var files = homes.SelectMany(static home => home.GetManifestResourceNames()).Where(static file => Path.GetExtension(file) is ".vert" or ".frag");
        foreach (string file in files.Except(compiled)) Log.Error($"No known program is made of {file}.");
        Console.WriteLine($"{compiled.Count} shader files compile.");

        // A Material counts too, because it is made with a program. The field's type must match
        // exactly, and inherited static fields aren't looked at.
        static bool KeepsShader(Type type) => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            .Any(static field => field.FieldType == typeof(ShaderProgram) || field.FieldType == typeof(Material));
    }
}
