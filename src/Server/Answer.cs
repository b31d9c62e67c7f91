namespace Dwellory.Server;

/// <summary>The end of a request: 0 and the reply, or an error number with its text and, at times, a message that explains it.</summary>
public readonly record struct Answer(int Errno, string Errmsg, byte[] Message);
