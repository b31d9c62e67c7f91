namespace TorvikSDK;

/// <summary>For whom the game was built. Only <see cref="RELEASE"/> hides the developers' tools and uses the release servers.</summary>
public enum VersionStatus { RELEASE, DEBUG, LOCAL }
