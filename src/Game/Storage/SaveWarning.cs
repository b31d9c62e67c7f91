namespace TorvikSDK;

/// <summary>What a developer should read once when the game takes something out of the save.</summary>
static class SaveWarning
{
    public static void Deleting() =>
        DebugUtil.LogWarning("You are deleting some of the contents of the storage, please double check if you really want to do this");

    public static void Restructuring() =>
        DebugUtil.LogWarning("You are changing some structures of the storage, please double check if you really want to do this");
}
