namespace Dwellory;

/// <summary>
/// What the player owns and how far they have come. All of the game reads and changes it here, so that each change is
/// stored, told to the counters and reported in one way.
/// </summary>
public sealed partial class UserDataMoudule : ModuleBase
{
    StorageCook storageCook = null!;

    /// <summary>The module of the running game. It stands once the save is read and the modules are made.</summary>
    public static UserDataMoudule Instance =>
        RunningGame.Current.UserData
        ?? throw new InvalidOperationException("The player's data is asked for before the modules were made.");

    public static bool IsReady => RunningGame.Current.UserData is not null;

    public StorageCook StorageCook => storageCook;

    public override void OnEnable()
    {
        storageCook = StorageManager.Instance.GetStorage<StorageCook>();
        RunningGame.Current.UserData = this;
    }

    public int HomeLevel { get => storageCook.HomeLevel; set => storageCook.HomeLevel = value; }
    public int HomeExp { get => storageCook.HomeExp; set => storageCook.HomeExp = value; }
    public int FriendTreeLevel { get => storageCook.FriendTreeLevel; set => storageCook.FriendTreeLevel = value; }
    public int CandyMakerLevel { get => storageCook.CandyMakerLevel; set => storageCook.CandyMakerLevel = value; }
    public uint ShieldNum { get => storageCook.ShieldNum; set => storageCook.ShieldNum = value; }

    /// <summary>Buildings that the player owns and has not placed.</summary>
    public StorageList<int> BuildingInBagList => storageCook.BuildingInBag;
}
