namespace Whistlemark.Engine.Localization;

/// <summary>
/// A text that keeps itself up to date: it tells its listener what to show at once, after each change of
/// language and whenever its arguments change, until it is disposed.
/// </summary>
public sealed class LiveText : IDisposable
{
    private readonly Action<string> show;
    private object?[] arguments;

    public LiveText(string table, string key, Action<string> show, params object?[] arguments)
    {
        Table = table;
        Key = key;
        this.show = show;
        this.arguments = arguments;
        Texts.LocaleChanged += OnLocaleChanged;
        Refresh();
    }

    public string Table { get; }

    public string Key { get; }

    public void SetArguments(params object?[] values)
    {
        arguments = values;
        Refresh();
    }

    public void Refresh() => show(Texts.Get(Table, Key, arguments));

    public void Dispose() => Texts.LocaleChanged -= OnLocaleChanged;

    private void OnLocaleChanged(Locale locale) => Refresh();
}
