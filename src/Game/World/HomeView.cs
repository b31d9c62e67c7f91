namespace Dwellory;

/// <summary>A picture of the home. It stands where the map will be.</summary>
sealed class HomeView
{
    Node? picture;

    public void Show()
    {
        if (!picture.Alive())
            picture = ResourcesManager.Instance.LoadResource<Template>("UI/UIWorld/HomeView")?.Create(UIRoot.Instance.mWorldUIRoot);
        CommonUtils.SetVisible(picture, true);
    }

    public void Hide() => CommonUtils.SetVisible(picture, false);
}
