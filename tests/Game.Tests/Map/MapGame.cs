using System.Numerics;
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Map;

/// <summary>The game at home, with the names and moves that the tests of the map share.</summary>
public abstract class MapGame : HomeGame
{
    protected const int Gate = 3100310, GardenPath = 3100320, FlowerBed = 3100340, Fountain = 3100530, TerraceLantern = 3101660;
    protected const int Coins = ConstDefine.RESOURCE_BUILDING_COIN_ID;

    protected static DecorationManager Map => HomeMap.Map;
    protected static PinchMapComponent Camera => HomeMap.World.PinchMap!;
    protected static Vector2 CameraPosition => Place(Map.GetCamera().Node);
    protected static UserDataMoudule Player => UserDataMoudule.Instance;
    protected static BuildUIMode Mode => GameMain.App.WorldMgr.BuildUIMode;

    /// <summary>The buildings that are seen on a point, by their choice: 0 is the one that was found there.</summary>
    protected static int[] Seen(int point) =>
        [.. HomeMap.Point(point).BuildingDict.Values.Where(building => building.SceneObject is { ActiveInTree: true })
            .Select(building => building.Id % 10)];

    /// <summary>Opens a point's choice by its sign, and confirms a card.</summary>
    protected static void Buy(int point, int card)
    {
        HomeMap.AimAt(point);
        Tap("BuildButton/ButtonBg");
        PlaySeconds(0.5f);
        Tap(HomeMap.Point(point).SelectButton!.Node);
        PlaySeconds(1.2f);
        Tap($"Card{card}");
        Tap("DetermineButton/ButtonBg");
    }

    /// <summary>Taps a button that fetches art, while there is no resource server. The player is left with the question.</summary>
    protected static void FailToDownload(string button)
    {
        const string Nobody = "http://127.0.0.1:9/";
        var settings = ConfigurationController.Instance;
        ConfigurationController.Instance = settings with { Res_Server_URL_Beta = Nobody, Res_Server_URL_Release = Nobody };
        Tap(button);
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        Shoot("MapDownloadFailed");
        ConfigurationController.Instance = settings;
    }

    protected static void Push(InputKind kind, Vector2 at, float wheel = 0)
    {
        Pointer.Push(new InputEvent(kind, Position: at, Wheel: wheel));
        Play(1);
    }
}
