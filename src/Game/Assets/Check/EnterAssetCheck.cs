namespace TorvikSDK;

/// <summary>
/// The hidden way from the login screen into <see cref="AssetCheck"/>: five taps in each lower corner, and the same again.
/// </summary>
public sealed class EnterAssetCheck : Component
{
    const int TapCount = 5;

    int leftCnt, rightCnt;
    int loopTime = 1;
    bool enter;

    protected override void OnCreated()
    {
        Node.Get<TouchArea>("Left")?.OnClick(this, LeftOnClick);
        Node.Get<TouchArea>("Right")?.OnClick(this, RightOnClick);
    }

    public void LeftOnClick() => Enter(ref leftCnt);
    public void RightOnClick() => Enter(ref rightCnt);

    void Enter(ref int taps)
    {
        taps++;
        if (enter || leftCnt != TapCount || rightCnt != TapCount)
            return;
        (leftCnt, rightCnt) = (0, 0);
        enter = loopTime-- < 1;
        if (enter)
            Stage.Post(AssetCheck.CheckStart); // it destroys what is being tapped
    }
}
