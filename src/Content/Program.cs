using Dwellory.Content;

if (args is not [var source, var output])
{
    Console.Error.WriteLine("Builds the game's content. Usage: <content folder> <output folder>");
    return 2;
}

var problems = Builder.Run(Makers.For(source), source, output);
foreach (var problem in problems)
    Console.Error.WriteLine(problem with { File = Path.GetRelativePath(".", problem.File) });
return problems.Count == 0 ? 0 : 1;
