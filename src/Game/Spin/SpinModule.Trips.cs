namespace Dwellory;

/// <summary>
/// A visit or steal that was won. It stands in the save until the server has agreed to its end, so that neither quitting nor a
/// lost request takes it away.
/// </summary>
public sealed partial class SpinModule
{
    int? tripBet;

    public SpinRewardType OwedTrip => Enum.TryParse<SpinRewardType>(Trip?.Parm1, out var trip) ? trip : SpinRewardType.Non;

    /// <summary>The wheel has to set out before it may turn again.</summary>
    public bool OwesTrip => !IsGuided && OwedTrip != SpinRewardType.Non;

    /// <summary>Tells this trip from a later one.</summary>
    public string OwedTripId => Trip?.Parm3 ?? "";

    /// <summary>What lies buried where the owed visit leads, once that is drawn: who was cut off finds the same again.</summary>
    public string OwedFinds { get => Trip?.Parm4 ?? ""; set => Trip?.Parm4 = value; }

    /// <summary>The bet that has won the trip at hand. The player may have chosen another one since.</summary>
    public int TripBet => tripBet ?? SpinBet;

    /// <summary>The player has turned back, since the server didn't answer. The next spin makes up for it, not this opening.</summary>
    public bool IsTripPutOff { get; set; }

    static StorageExtensionData? Trip => UserDataMoudule.Instance.GetExtensionData(ExtensionDataKey.OwedSpinTrip);

    /// <summary>Goes on as if the wheel had just landed on the owed trip.</summary>
    public SpinRewardType TakeUpOwedTrip()
    {
        tripBet = int.TryParse(Trip?.Parm2, out var bet) ? bet : 1;
        return LastSpinRewardType = OwedTrip;
    }

    public void ForgetOwedTrip(string id)
    {
        if (id == OwedTripId)
            ForgetOwedTrip();
    }

    public void ForgetOwedTrip() => Cook.ExtensionData.Remove(ExtensionDataKey.OwedSpinTrip);

    static void Owe(SpinRewardType trip, int bet)
    {
        UserDataMoudule.Instance.SetExtensionData(ExtensionDataKey.OwedSpinTrip, $"{trip}", $"{bet}", $"{Guid.NewGuid():N}");
        StorageManager.Instance.SyncForce = true;
    }
}
