using Dwellory.Tools;

return args switch
{
    ["render", .. var rest] => RenderCommand.Run(rest),
    ["bench"] => Bench.Run(),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine("Tools: render, bench");
    return 2;
}
