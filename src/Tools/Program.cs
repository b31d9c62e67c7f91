using Dwellory.Tools;

return args switch
{
    ["render", .. var rest] => RenderCommand.Run(rest),
    ["bench"] => Bench.Run(),
    ["autoplay", .. var rest] => AutoPlayCommand.Run(rest),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine("Tools: render, bench, autoplay");
    return 2;
}
