/*
 * Chooses a tool by the first arguments, hands it the rest where it takes any, and ends with its
 * result as the exit code.
 */
using Dwellory.Tools;

var result = args switch
{
    ["render", .. var rest] => RenderCommand.Run(rest),
    ["bench"] => Bench.Run(),
    ["bench", "hill"] => HillBench.Run(),
    ["bench", "store"] => StoreBench.Run(),
    ["bench", "wheel"] => WheelBench.Run(),
    ["bench", "window"] => WindowBench.Run(),
    ["bench", "idle", var pattern] => IdleBench.Run(pattern),
    ["autoplay", .. var rest] => AutoPlayCommand.Run(rest),
    ["journey", .. var rest] => JourneyCommand.Run(rest),
    _ => Fail(),
};
// Logged errors turn a result of 0 into 1; any other result stays.
return result == 0 && Log.ErrorCount > 0 ? 1 : result;

static int Fail() => CommandLine.Run("Tools: render, bench, autoplay, journey", () => throw new UsageException("There is no such tool."));
