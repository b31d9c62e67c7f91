namespace TorvikSDK;

/// <summary>What is installed with the program and can be read before any bundle.</summary>
public static class BuiltInResources
{
    /// <summary>The asset, or null when there is none or its file is broken.</summary>
    public static T? Load<T>(string path) where T : class => LooseFiles.Load<T>(FilePathTools.BuiltInPath, path);
}
