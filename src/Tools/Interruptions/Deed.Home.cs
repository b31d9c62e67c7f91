namespace Dwellory.Tools;

partial record Deed
{
    const int Sign = 3100220, Stair = 3100330, AppleTree = 3101670, TerraceLantern = 3101660;

    static Deed[] HomeDeeds =>
    [
        Build("the home's sign, and its name", Sign, 10000701, 10000601),
        Build("the fifth thing on the hill, and Bram's first words", Stair, 10110301, 1015001),
        Build("the apple tree", AppleTree, 10111201, 10111211, 1015201, 1011501),
        Build("the last thing of an area", TerraceLantern, 10101001) with { Word = typeof(NoticeOldAreaFinishedController) },
    ];

    static void BuyFirst(int point)
    {
        GameRun.Tap("BuildButton");
        GameRun.Play(60);
        HomeMap.TapPoint(point);
        GameRun.Tap("DetermineButton");
        GameRun.PlayUntil(() => HomeMap.Point(point).HasBuilding);
    }

    /// <summary>Builds the first choice on a point, and does what follows from it.</summary>
    static Deed Build(string name, int point, params int[] news) => new(name, () =>
    {
        HomeMap.OpenUp(point);
        HomeMap.TakeRewards();
        UserDataMoudule.Instance.SetOfflineSpinCount(1, 4); // the first guided wheel
        UserDataMoudule.Instance.SetResourceAmount(ConstDefine.RESOURCE_BUILDING_COIN_ID, 50_000, true);
        Interruption.Accept();
    }, () =>
    {
        BuyFirst(point);
        Interruption.Accept();
    }, () => HomeMap.Point(point).HasBuilding)
    { News = news };
}
