using Dwellory.Tools;

return args switch
{
    ["render", .. var rest] => RenderCommand.Run(rest),
    _ => Fail(),
};

static int Fail()
{
    Console.Error.WriteLine("Tools: render");
    return 2;
}
