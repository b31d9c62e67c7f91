/*
 * Holds four free texts under the keys parm1 to parm4; only a new Parm1 forces a write on the next
 * frame.
 */
namespace TorvikSDK;

public sealed class StorageExtensionData : StorageBase
{
    public string Parm1 { get; set => SetNow(ref field, value); } = "";
    public string Parm2 { get; set => Set(ref field, value); } = "";
    public string Parm3 { get; set => Set(ref field, value); } = "";
    public string Parm4 { get; set => Set(ref field, value); } = "";
}
