namespace Whistlemark.Catalogue;

/// <summary>A competition of the career; <paramref name="FileBase"/> is the part of its files' names that is its own.</summary>
public sealed record League(int Index, string Name, string Country, int RequiredLevel)
{
    public string FileBase { get; } = Name.Replace(" ", "");

    public string ScheduleResource => "matchSchedule_" + FileBase;

    public string TeamsResource => "teams_" + FileBase;
}
