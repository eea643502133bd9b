using System.Reflection;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A shader's text file, embedded in an assembly. A line <c>#include "name"</c> takes in another one from there or
/// from the engine, once.
/// </summary>
internal sealed class ShaderSource(string file, Assembly home)
{
    private const string Include = "#include \"";

    public string Text
    {
        get
        {
            var output = new StringWriter { NewLine = "\n" };
            output.WriteLine("#version 330");
            Write(file, output, []);
            return output.ToString();
        }
    }

    public override string ToString() => file;

    private void Write(string name, TextWriter output, HashSet<string> included)
    {
        if (!included.Add(name)) return;
        using var stream = home.GetManifestResourceStream(name) ?? typeof(ShaderSource).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"No shader file {name} is embedded in {home.GetName().Name}.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith(Include, StringComparison.Ordinal)) Write(line[Include.Length..].TrimEnd('"', ' '), output, included);
            else output.WriteLine(line);
        }
    }
}
