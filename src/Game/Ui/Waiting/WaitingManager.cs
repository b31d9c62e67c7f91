namespace Dwellory;

/// <summary>Covers the game while it waits for the server: taps are swallowed at once, a circle shows only when it takes long.</summary>
public sealed class WaitingManager : Manager<WaitingManager>
{
    /// <param name="timeOut">The cover goes away by itself after so many seconds.</param>
    /// <param name="delayTime">Seconds until the circle shows.</param>
    public void OpenWindow(float timeOut, float delayTime) =>
        UIManager.Instance.OpenWindow<UIWaitingController>()?.SetData(timeOut, delayTime);

    public void CloseWindow() => UIManager.Instance.CloseWindow(UIWaitingController.Path, false);
}
