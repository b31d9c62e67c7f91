using System.Globalization;
using System.Numerics;

namespace Dwellory;

/// <summary>Shows what a reward will hold.</summary>
public sealed class TipRewardBubbleController : TipBubble
{
    readonly List<Node> rows = [];

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        CloseOnTapOutside(this.Part("TipRewardBubble/Input/ImageLayout"));
        rows.Add(this.Part("TipRewardBubble/Input/ImageLayout/RewardItem"));
    }

    public void SetData(float x, float y, string strReward) => SetData(x, y, CommonUtils.GetProceedsList(strReward));

    /// <param name="x">A point of the screen, as is y.</param>
    public void SetData(float x, float y, IReadOnlyList<Proceeds> proceedsList)
    {
        Node.Position = new Vector3(CommonUtils.ScreenToCanvasPos(UIRoot.Instance.mRoot, new Vector2(x, y)), 0);
        while (rows.Count < proceedsList.Count)
            rows.Add(rows[0].Copy(rows[0].Parent));
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Active = i < proceedsList.Count;
            if (i < proceedsList.Count)
                Show(rows[i], proceedsList[i]);
        }
    }

    static void Show(Node row, Proceeds proceeds)
    {
        GameMain.App.ClientHelper.SetRewardItemIcon(row.Part<Image>("Image"), proceeds.m_ResourceId);
        row.Part<LocalizeTextLabel>("Text").SetText(proceeds.m_Amount.ToString(CultureInfo.InvariantCulture));
    }
}
