namespace Dwellory;

/// <summary>What the player is told when the data folder takes nothing more.</summary>
public sealed class FullDisk : Component
{
    bool isTold;

    /// <summary>Tells once that the save can't be written, and again only if it could be in between.</summary>
    protected override void OnUpdate(float seconds)
    {
        isTold &= Stage.Store.CannotWrite;
        if (isTold || !Stage.Store.CannotWrite)
            return;
        isTold = true;
        NoticeController.Tell("&key.UI_cannot_save_text", hasCloseButton: true, holds: static () => Stage.Store.CannotWrite);
    }
}
