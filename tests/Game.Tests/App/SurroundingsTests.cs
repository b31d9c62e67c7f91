using System.Reflection;
using System.Runtime.CompilerServices;

namespace Game.Tests.App;

public sealed class SurroundingsTests
{
    /// <summary>Each start sets these anew, or they belong to the computer.</summary>
    static readonly string[] harmless =
    [
        "DeviceHelper.s_mainOSVersion", "DeviceHelper.s_secondaryOSVersion", "News.count", "NoticeController.IsLockSystemBack",
        "QualityManager.IsSDTexture", "Surroundings.Current", "TorvikNativeBridge.soundFolder",
    ];

    /// <summary>A test or a second start would find what the last one has left there.</summary>
    [Fact]
    public void What_a_run_changes_goes_with_it()
    {
        var found =
            from type in new[] { typeof(GameMain), typeof(Dwellory.Server.GameServer) }.SelectMany(static known => known.Assembly.GetTypes())
            where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && !type.IsDefined(typeof(NotUsedAttribute))
            from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                // Whoever keeps a component asks whether it is still alive.
            where !field.IsInitOnly && !field.IsLiteral && !typeof(Component).IsAssignableFrom(field.FieldType)
            select $"{type.Name}.{field.Name.TrimStart('<').Split('>')[0]}";
        var list = string.Join(", ", found.Except(harmless));
        Assert.True(list == "", $"These outlive the run that sets them. Keep them in RunningGame, or in Surroundings if a test sets them before the start: {list}");
    }
}
