namespace Dwellory.Tables;

/// <summary>The odds of the wheel and of visits. The server draws by them; the game only shows what it is sent.</summary>
public sealed class WheelConfigManager(GameTables tables)
{
    public const string Path = "Configs/SpinConfig/wheel";

    public List<WheelStageConfig> Stages { get; private set; } = [];
    public List<WheelSlotConfig> Slots { get; private set; } = [];
    public List<WheelBetConfig> Bets { get; private set; } = [];
    public List<VisitBoxConfig> VisitBoxes { get; private set; } = [];

    public void InitConfigs()
    {
        using var file = TableFile.Open(tables.Texts, Path, "wheel");
        if (file == null)
            return;

        Stages = file.Rows<WheelStageConfig>("stage");
        Slots = file.Rows<WheelSlotConfig>("slot");
        Bets = file.Rows<WheelBetConfig>("bet");
        VisitBoxes = file.Rows<VisitBoxConfig>("visitbox");
    }

    /// <summary>The last stage whose point is built; the first one for a player who has none yet.</summary>
    public WheelStageConfig StageOf(Func<int, bool> isBuilt) =>
        Stages.FindLast(stage => isBuilt(stage.BuildingPoint)) ?? Stages[0];

    /// <summary>The ten slots of a stage, in their order on the wheel.</summary>
    public List<WheelSlotConfig> SlotsOf(int stage) =>
        [.. Slots.Where(slot => stage >= slot.FromStage && stage <= slot.UntilStage).OrderBy(slot => slot.Slot)];

    public int HighestBet(int homeLevel) => Bets.Where(bet => bet.HomeLevel <= homeLevel).Select(bet => bet.Bet).DefaultIfEmpty(1).Max();

    /// <summary>The id under which the game remembers a reel once it was open.</summary>
    public static int ReelId(int stage, int bet) => 100_000 + 1000 * bet + 10 * stage;
}
