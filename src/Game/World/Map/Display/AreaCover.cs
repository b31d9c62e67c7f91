using System.Numerics;

namespace Dwellory;

/// <summary>Marks a part of an area's slot that is darkened while the area is covered. In a template: tag="Dark".</summary>
public sealed class DecorationAreaDarkComponent : Component;

/// <summary>What lies over an area that isn't the player's yet: its clouds, and darkness on the parts that ask for it.</summary>
sealed class AreaCover : Component
{
    const float Dark = 0.3f;
    const float LeavingDelay = 0.7f, LeavingSeconds = 1.6f, LeavingWay = 420;

    Node? shadow;
    Tint? darkParts;
    bool? isCovered;

    public void Bind(Node? clouds)
    {
        shadow = clouds;
        FindDarkParts();
    }

    /// <summary>Looks anew, after the art has changed.</summary>
    public void FindDarkParts()
    {
        darkParts?.Set(1);
        darkParts = new Tint(Node.GetAllInTree<Image>().Where(image => IsMarkedDark(image.Node)));
        darkParts.Set(isCovered == true ? Dark : 1);
    }

    public void Show(bool covered, bool atOnce)
    {
        if (covered == isCovered && !atOnce)
            return;
        var isLeaving = isCovered == true && !covered && !atOnce && IsAwake;
        isCovered = covered;
        EndFlows();
        if (isLeaving)
            Run(Leave);
        else
            ShowAsItIs();
    }

    void ShowAsItIs()
    {
        darkParts?.Set(isCovered == true ? Dark : 1);
        shadow?.Active = isCovered == true;
    }

    // The delay lets the camera arrive first.
    async Task Leave()
    {
        var clouds = shadow?.Children ?? [];
        var middle = clouds.Select(cloud => cloud.Position.X).DefaultIfEmpty().Average();
        try
        {
            await Wait.Seconds(LeavingDelay);
            AudioManager.PlaySound(DecorationSound.HOME_CLOUDS);
            for (var time = 0f; time < LeavingSeconds; time += Time.Delta)
            {
                var share = Ease.SineInOut.At(time / LeavingSeconds);
                darkParts?.Set(float.Lerp(Dark, 1, share));
                foreach (var cloud in clouds)
                {
                    var way = new Vector2(cloud.Position.X < middle ? -1 : 1, 0.15f) * LeavingWay;
                    cloud.Pose = Pose.Rest with { Shift = way * share, Alpha = 1 - share * share };
                }
                await Wait.Frame;
            }
        }
        finally
        {
            foreach (var cloud in clouds)
                cloud.Pose = Pose.Rest;
            ShowAsItIs();
        }
    }

    bool IsMarkedDark(Node? node) =>
        node is not null && node != Node &&
            (node.Tag == "Dark" || node.Get<DecorationAreaDarkComponent>() is not null || IsMarkedDark(node.Parent));
}
