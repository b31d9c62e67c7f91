namespace TorvikSDK;

/// <summary>What the server says about the installed application.</summary>
public enum AppUpdateResult { Newest, Suggested, Force }
