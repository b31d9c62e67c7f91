namespace Quenlo;

/// <summary>Fetches files quietly while the game goes on.</summary>
public sealed class BackgroundTaskManager
{
}
