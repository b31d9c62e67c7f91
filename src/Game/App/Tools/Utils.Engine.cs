namespace TorvikSDK;

public static partial class Utils
{
    /// <summary>The text of a file or of an https address; null when there is none. The game stands still until it is here.</summary>
    [NotUsed]
    public static string? WWWLoadText(string fileName) =>
        File.Exists(fileName) ? File.ReadAllText(fileName) : Task.Run(() => ResourceServer.ReadText(fileName)).GetAwaiter().GetResult();

    /// <summary>Turns a building to the nearest quarter of a circle.</summary>
    [NotUsed]
    public static void AmendBuildingRotation(Node building) => building.Rotation = MathF.Ceiling(building.Rotation / 90 - 0.5f) * 90 % 360;

    /// <summary>Shows a clip as it stands after a share of its length.</summary>
    [NotUsed]
    public static void JumpToAnimation(Animator animator, string stateName, float normalizedTime)
    {
        animator.Play(stateName);
        animator.Seek(normalizedTime * animator.Length(stateName));
    }

    /// <summary>Calls back with the id by which advertisers know this device; a desktop has none.</summary>
    [NotUsed] public static void GetADIDByPlatformAsync(Action<string?> callback) => callback(SystemInfomation.GetADID());
}
