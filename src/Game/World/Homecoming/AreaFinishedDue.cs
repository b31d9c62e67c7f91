namespace Dwellory;

/// <summary>The last thing of an area was built. After the notice the clouds leave the next one.</summary>
public sealed record AreaFinishedDue(int AreaId) : Due
{
    DecorationArea? Area => GameMain.App.DecorationMgr.FindArea(AreaId);

    public override Task Tell() => Area?.TellFinished() ?? Task.CompletedTask;

    public override void Settle() => Area?.NextArea?.RefreshMask(false);
}
