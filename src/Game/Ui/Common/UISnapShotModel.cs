using System.Numerics;

namespace Dwellory;

/// <summary>Makes pictures to show to friends. The player never sees how they are laid out.</summary>
public sealed class UISnapShotModel : Manager<UISnapShotModel>
{
    const int Quality = 50;

    /// <summary>Draws a template as a JPEG picture, as large as the template is.</summary>
    /// <param name="initFunction">Fills the template first.</param>
    /// <param name="OnShotFinished">Gets the bytes of the picture.</param>
    public void SnapShot<T>(string templatePath, string imageSaveFullPath, Action<T>? initFunction,
        Action<byte[]>? OnShotFinished) where T : Component, new()
    {
        // No camera looks here.
        if (ResourcesManager.Instance.LoadResource<Template>(templatePath)?.Create(Node) is not { } layout)
            return;
        try
        {
            initFunction?.Invoke(layout.GetOrAdd<T>());
            RenderToTexture(imageSaveFullPath, layout, OnShotFinished);
        }
        finally
        {
            layout.DestroyNow();
        }
    }

    public static void RenderToTexture(string imageSaveFullPath, Node layout, Action<byte[]>? OnShotFinished)
    {
        var rect = layout.WithRect();
        rect.Size = new Vector2(MathF.Truncate(rect.Width), MathF.Truncate(rect.Height));
        layout.LayoutNow();
        var picture = Snapshot.Of(layout).ToJpeg(Quality);
        SaveShotToFile(picture, imageSaveFullPath);
        OnShotFinished?.Invoke(picture);
    }

    public static void SaveShotToFile(byte[] picture, string fullPath)
    {
        WholeFile.Write(fullPath, picture);
        DebugUtil.Log("Save UI Shot : " + fullPath);
    }
}
