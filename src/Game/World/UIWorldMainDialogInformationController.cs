namespace Dwellory;

/// <summary>The bubble over a building's card: its name and what it costs.</summary>
public sealed class UIWorldMainDialogInformationController : Component
{
    public void ShowInformation(DecorationBuilding building, bool finishDownload) { }
}
