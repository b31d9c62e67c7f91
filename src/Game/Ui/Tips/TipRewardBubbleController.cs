using System.Numerics;

namespace Dwellory;

/// <summary>Shows what a reward will hold.</summary>
public sealed class TipRewardBubbleController : TipBubble
{
    public const string Path = "UICommon/TipRewardBubble";

    readonly List<Node> rows = [];

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        var layout = this.Part("TipRewardBubble/Input/ImageLayout");
        Bind(this.Part("TipRewardBubble"), layout);
        // An earlier use of the object may have left more than the one of the template.
        rows.Add(layout.Part("RewardItem"));
        rows.AddRange(layout.Children.Where(child => child != rows[0] && child.Name == rows[0].Name));
    }

    public void SetData(float x, float y, string strReward) => SetData(x, y, UserDataMoudule.Useful(strReward));

    /// <param name="x">A point of the screen, as is y.</param>
    public void SetData(float x, float y, IReadOnlyList<Proceeds> proceedsList)
    {
        while (rows.Count < proceedsList.Count)
            rows.Add(rows[0].Copy(rows[0].Parent));
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Active = i < proceedsList.Count;
            if (i < proceedsList.Count)
                Show(rows[i], proceedsList[i]);
        }
        PlaceAt(UIRoot.Instance.mUICamera.ScreenToWorld(new Vector2(x, y)));
    }

    static void Show(Node row, Proceeds proceeds)
    {
        row.Part<Image>("Image").Sprite = Icons.OfResource(proceeds.m_ResourceId);
        row.Part<LocalizeTextLabel>("Text").SetText(RewardView.AmountText(proceeds, AmountStyle.Plain));
    }
}
