/*
 * Tests single parts of the UI apart from the screens that use them: a list that reuses its
 * objects, taps on a scrolling list, a bar that fills, the rule for windows that conflict, the
 * reading of a neighbour's home and the picture for sharing. The first three build small node
 * trees under the UI root and set sizes by hand, since edges, hit areas and scroll ranges follow
 * from them. The others call a manager or model and compare its answer.
 */
using System.Numerics;

namespace Game.Tests.Ui;

public sealed class WidgetTests : ShownGame
{
    /// <summary>
    /// Five objects serve up to 25 items, and scrolled runs from the first item to the last in both
    /// directions. With fewer items than objects the spare ones stay inactive: three items leave
    /// three active, none leaves none.
    /// </summary>
    [Theory]
    [InlineData(VerticalType.TopToBottom, 25, 0, "0 1 2 3 4")]
    [InlineData(VerticalType.TopToBottom, 25, 0.5f, "11 12 13 14 15")]
    [InlineData(VerticalType.TopToBottom, 25, 1, "20 21 22 23 24")]
    [InlineData(VerticalType.BottomToTop, 25, 0, "0 1 2 3 4")]
    [InlineData(VerticalType.BottomToTop, 25, 0.5f, "11 12 13 14 15")]
    [InlineData(VerticalType.TopToBottom, 3, 0, "0 1 2")]
    [InlineData(VerticalType.TopToBottom, 0, 0, "")]
    public void A_long_list_shows_its_items_with_five_objects(VerticalType direction, int count, float scrolled, string items)
    {
        var view = UIRoot.Instance.mRoot.AddChild("List");
        view.WithRect().Size = new Vector2(200, 300);
        view.AddChild("Content").WithRect();
        var list = view.Add<ReuseScrollView>();
        (list.itemTemplate, list.itemGenerate, list.verticalType) = (Template.Find("UI/UIEffect/FlyCoin"), 5, direction);
        // Setup receives just the count, so template, number of objects and direction have to be
        // set before it.
        list.Setup(count);
        // The vertical position is 1 at the top and 0 at the bottom. A list that starts at the top
        // therefore needs 1 - scrolled, and one that starts at the bottom takes the value as it
        // is.
        view.Get<ScrollView>()!.NormalizedPosition = new Vector2(0, direction == VerticalType.TopToBottom ? 1 - scrolled : scrolled);
        // An object's name carries the index of the item it shows at the moment. Reuse mixes the
        // order of the children, so the indices are sorted as numbers.
        var shown = view.Get<ScrollView>()!.Content.Children.Where(item => item.Active).Select(item => int.Parse(item.Name["item_".Length..])).Order();
        Assert.Equal(items, string.Join(' ', shown));
        Assert.Equal(0, list.GetLocationAppear(Vector3.One, 0).Y);
        // The view is 300 high with its zero in the middle, so its edges lie at 150 and -150. Item
        // 0 must start at the edge from which the list runs.
        if (scrolled == 0 && count > 0)
            Assert.Equal(direction == VerticalType.TopToBottom ? 150 : -150, EdgeOf(view.FindDeep("item_0")!), 0.01f);

        float EdgeOf(Node item) => view.WorldToLocal(item.LocalToWorld(Vector2.Zero)).Y;
    }

    /// <summary>
    /// The limit for a slip lies between 110 and 130: up to 110 the touch is still a tap, at 130 it
    /// has become a scroll. Both buttons cover the same place and both must hear the tap, so the
    /// upper one may not keep it from the lower.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(110, 1)]
    [InlineData(130, 0)]
    public void A_finger_that_slips_a_little_on_a_list_still_taps(float slip, int taps)
    {
        var view = UIRoot.Instance.mRoot.AddChild("List");
        view.WithRect().Size = new Vector2(400, 300);
        var content = view.AddChild("Content");
        content.WithRect().Size = new Vector2(400, 900);
        view.Add<ScrollView>();
        view.Add<QZScrollView>();
        var tapped = new int[2];
        for (var i = 0; i < tapped.Length; i++)
        {
            // The handler needs its own copy of the index. A for loop has one variable for all
            // turns, so handlers that used i would find 2 in it after the loop and reach past the
            // end of the array.
            var (at, button) = (i, content.AddChild("Button"));
            button.WithRect().Size = new Vector2(400, 900);
            button.Add<QZEmptyButton>().OnPointClick += () => tapped[at]++;
        }
        Pointer.Push(new InputEvent(InputKind.Down, Position: Screen.Center));
        Pointer.Push(new InputEvent(InputKind.Move, Position: Screen.Center + new Vector2(0, slip)));
        Pointer.Push(new InputEvent(InputKind.Up, Position: Screen.Center + new Vector2(0, slip)));
        Play(2);
        Assert.Equal([taps, taps], tapped);
    }

    [Fact]
    public void A_bar_fills_up_and_tells_when_it_is_there()
    {
        var node = UIRoot.Instance.mRoot.AddChild("Bar");
        var (bar, text) = (node.Add<Slider>(), node.Add<Label>());
        var slider = node.Add<QZSlider>();
        var ended = 0;
        slider.InitData(bar, node.Add<LocalizeTextLabel>(), percentText: false);
        slider.SetSliderValue(2, 10, animTime: 1, () => ended++);
        Play(2);
        Assert.Equal(0.07f, bar.Value, 0.001f);
        // The animation lasts one second. After 1.1 more seconds the bar stands at 2 / 10 = 0.2
        // and the callback has run once.
        PlaySeconds(1.1f);
        Assert.Equal((0.2f, "2/10", 1), (bar.Value, text.Text, ended));
        // With no animation time the value, the text and the callback are all due before the call
        // returns, so no step is played ahead of the check.
        slider.SetSliderValue(1, 10, animTime: 0, () => ended++);
        Assert.Equal((0.1f, "1/10", 2), (bar.Value, text.Text, ended));
    }

    /// <summary>
    /// The open window "high" has order 7. "low" with 5 is kept away, while "friend" has the same 5
    /// but is on the list of friends. "high" is not lower than itself, "Common/Pause" comes through
    /// in spite of its 1, and a name without an entry is let through too.
    /// </summary>
    [Theory]
    [InlineData("low", true)]
    [InlineData("friend", false)]
    [InlineData("high", false)]
    [InlineData("Common/Pause", false)]
    [InlineData("unknown", false)]
    public void An_open_window_keeps_lower_ones_away(string window, bool isKeptAway)
    {
        var order = ConflictDialogManager.Instance;
        order.InitConfigs("""
            {"order":[{"OrderId":7,"DialogName":"high","Friends":["friend"]},{"OrderId":5,"DialogName":"low"},
             {"OrderId":5,"DialogName":"friend"},{"OrderId":1,"DialogName":"Common/Pause"}]}
            """);
        var open = Windows.OpenWindow("UICommon/Notice")!;
        Assert.Equal(isKeptAway, order.CheckConflict(window, new Dictionary<string, UIWindow> { ["high"] = open }));
        // The dictionary still names the window after it is hidden, so the check must ask whether
        // the window is open and not merely whether it is listed.
        open.CloseWindowWithinUIMgr(false);
        Assert.False(order.CheckConflict(window, new Dictionary<string, UIWindow> { ["high"] = open }));
    }

    [Fact]
    public void A_neighbour_s_home_is_read_or_refused_whole()
    {
        TestLog.Expect("can't be read");
        var homes = GameMain.App.ClientHelper;
        // The state arrives as the text "2" and is read as a number. The second building has no
        // buildData and must get an empty collection, not null.
        var area = homes.ParseWorldFromJson("""
            {"1":{"worldAreaData":{"101":{"state":"2","extra":[],"buildPointData":{"3100010":{"buildingId":12000101,"buildData":{"1":{"tag":3}}},"3100020":{"buildingId":7}}}}}}
            """)![1].WorldAreaData[101];
        Assert.Equal((2, 12000101, 3, 0), (area.State, area.BuildPointData[3100010].BuildingId, area.BuildPointData[3100010].BuildData[1].Tag, area.BuildPointData[3100020].BuildData.Count));
        // One fault anywhere refuses the whole input: no text at all, an array, a cut-off object,
        // a world without area data, or a world key that is not a number.
        foreach (var broken in (string?[])[null, "", "[]", "{", """{"1":{}}""", """{"x":{"worldAreaData":{}}}"""])
            Assert.Null(homes.ParseWorldFromJson(broken));
    }

    [Fact]
    public void A_picture_to_share_is_a_file_and_leaves_nothing_behind()
    {
        var file = Path.Combine(Machine.DataFolder, "shot.jpg");
        byte[]? bytes = null;
        // The callback has to run before SnapShot returns, since the bytes are read on the very
        // next line.
        UISnapShotModel.Instance.SnapShot<CommonRewardItemController>("UI/UICommon/CommonRewardItem", file, item => item.Show(new Proceeds(101, 5)), made => bytes = made);
        // JPEG data begins with these two bytes, so this tells that the picture really has the
        // format its file name promises.
        Assert.Equal([0xFF, 0xD8], bytes![..2]);
        Assert.Equal(bytes, File.ReadAllBytes(file));
        Assert.Empty(UISnapShotModel.Instance.Node.Children);
    }
}
