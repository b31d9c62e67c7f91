/*
 * Reads the built programs and compares what they call with the [NotUsed] marks and with
 * interfaces.txt. In the first test FollowType and FollowMethod walk all code and record in users
 * who uses which name, then FindUnused draws the unused names from it. The texts' owners must be
 * known before that walk, because FollowMethod looks them up. The second test needs no such graph:
 * it compares public names with the list. Everything is keyed by the strings of NameOf, so both
 * sides of a comparison have to build names alike.
 */
using System.Runtime.CompilerServices;
using Mono.Cecil;

namespace Game.Tests.App;

/// <summary>Tells living code from what only the system's interfaces name, by what the built programs really call.</summary>
public sealed class NotUsedTests
{
    /// <summary>
    /// The order counts: the first program is judged, the second supplies the table columns, and
    /// the others only add users.
    /// </summary>
    static readonly string[] programs =
        ["Game/Dwellory.Game", "Game/Dwellory.Tables", "Desktop/Dwellory.Server", "Desktop/dwellory", "Tools/Dwellory.Tools"];

    /// <summary>What a member or type is used by. A member reads "Dwellory.Customer::Leave", a type "Dwellory.Customer".</summary>
    readonly Dictionary<string, HashSet<string>> users = [];

    /// <summary>The compiler copies constants to where they are used. A text tells whose it is; a number doesn't.</summary>
    ILookup<string, string> ownersOfTexts = null!;

    [Fact]
    public void What_the_game_does_not_use_is_marked_or_deleted()
    {
        var modules = programs.Select(Read).ToList();
        // A text constant leaves no reference to its type, only its value. So each text leads to
        // all types that declare it, and loading an equal text counts as a use of them.
        ownersOfTexts = AllTypes(modules[0]).SelectMany(SeenConstants).Where(static field => field.Constant is string)
            .ToLookup(static field => (string)field.Constant, static field => field.DeclaringType.FullName);
        // The samples, which the tools have, too, only show a window.
        modules.SelectMany(AllTypes).Where(static type => !type.FullName.StartsWith("Game.Tests.")).ToList().ForEach(FollowType);
        var all = AllTypes(modules[0]).Where(static type => !IsMade(type)).ToList();
        // Overloads share a name and are judged as one: a call of any of them keeps all.
        var members = all.SelectMany(MembersOf).DistinctBy(NameOf).ToList();
        // A type with a visible number among its constants, as an enum has, is left out, since its
        // use can't be seen in the built code.
        var judged = all.Where(static type => SeenConstants(type).All(static field => field.Constant is string)).ToList();
        // Tables are read whole, so a column that nobody asks for needs no mark. But one that is used must not bear it.
        var columns = AllTypes(modules[1]).Where(static type => !IsMade(type)).SelectMany(MembersOf).ToList();
        var unused = FindUnused(judged, [.. members, .. columns]);

        var marked = judged.Concat<IMemberDefinition>(members).Where(IsMarked).Select(NameOf).ToHashSet();
        // A mark is wanted on the outermost unused thing. With an unused type its members need
        // none, and neither does a private helper whose users are all unused, because it goes with
        // them. A private member without any user is wanted here as well.
        var wanted = judged.Concat<IMemberDefinition>(members)
            .Where(member => unused.Contains(NameOf(member)) && !IsWithin(member, unused) && (IsSeen(member) || !Users(NameOf(member)).Any()))
            .Select(NameOf).ToHashSet();
        Report("Nobody uses these. Delete them, or give them a [NotUsed] if they belong to the system's interfaces", wanted.Except(marked));
        // Both a mark on something used and one that is superfluous, such as on a member of an
        // unused type, end up here. Columns are reported only if they are marked and used.
        Report("These are used: take their [NotUsed] away",
            marked.Except(wanted).Concat(columns.Where(IsMarked).Select(NameOf).Except(unused)));
    }

    /// <summary>The list also holds names that the game uses itself, for others call them all the same.</summary>
    [Fact]
    public void What_others_call_is_still_there()
    {
        // Types are listed whether public or not, but their members only if others can see them.
        var there = new[] { "Game/Dwellory.Game", "Game/Dwellory.Tables" }.Select(Read).SelectMany(AllTypes).Where(static type => !IsMade(type))
            .SelectMany(static type => MembersOf(type).Where(IsSeen).Prepend(type)).ToList();
        var list = Path.Combine(Path.GetDirectoryName(ThisFile())!, "interfaces.txt");
        var listed = File.ReadLines(list).ToHashSet();
        Report("Others call these, and they are gone or no longer public. Bring them back (docs/interfaces.md)",
            listed.Except(there.Select(NameOf)));
        // The other direction: whatever bears a mark, or lies in a marked type, has to be in the
        // list, so that its later removal is noticed.
        Report("These are marked as [NotUsed]. Add them to interfaces.txt, too", there.Where(IsOfMarked).Select(NameOf).Except(listed));
    }

    /// <summary>
    /// The path is filled in when the tests are compiled, so interfaces.txt is looked for beside
    /// this source, not beside the built tests.
    /// </summary>
    static string ThisFile([CallerFilePath] string path = "") => path;

    static void Report(string what, IEnumerable<string> names)
    {
        // No names means success; otherwise they are sorted, so that the message doesn't change
        // from run to run.
        if (string.Join("\n", names.Order(StringComparer.Ordinal)) is { Length: > 0 } list)
            Assert.Fail($"{what}:\n{list}");
    }

    static ModuleDefinition Read(string program)
    {
        // "Game/Dwellory.Game" becomes bin/Game/release/Dwellory.Game.dll, three folders above the
        // tests' own. The release build of all programs must exist and be current, for it is what
        // gets judged.
        var file = Path.GetFullPath($"../../../bin/{program.Replace("/", "/release/")}.dll", AppContext.BaseDirectory);
        var resolver = new DefaultAssemblyResolver();
        // References are resolved later, when interfaces are looked up, and their files lie beside
        // the program.
        resolver.AddSearchDirectory(Path.GetDirectoryName(file));
        return ModuleDefinition.ReadModule(file, new ReaderParameters { AssemblyResolver = resolver });
    }

    /// <summary>Whoever is used by nobody, or only by those: round after round until no more are found.</summary>
    HashSet<string> FindUnused(List<TypeDefinition> types, List<IMemberDefinition> members)
    {
        HashSet<string> unused = [];
        // Starting at -1 forces a first round, and the loop ends when a round adds nothing. If A
        // is used by B alone and B by nobody, B is taken first, and A then has no living user
        // left.
        for (var before = -1; before < unused.Count;)
        {
            before = unused.Count;
            unused.UnionWith(members.Select(NameOf).Where(name => !Users(name).Any(user => IsAlive(user, unused))));
            // A type is used through its own name or any of its members, but uses from within
            // itself or its nested types don't count. The added "::" keeps a type Shop from
            // matching ShopItem.
            unused.UnionWith(types.Select(static type => type.FullName).Where(type =>
                !users.Where(used => used.Key == type || used.Key.StartsWith(type + "::", StringComparison.Ordinal))
                    .SelectMany(static used => used.Value).Any(user => !(user + "::").StartsWith(type + "::", StringComparison.Ordinal)
                        && !user.StartsWith(type + "/", StringComparison.Ordinal) && IsAlive(user, unused))));
        }
        return unused;
    }

    /// <summary>
    /// A name that was never recorded has no users, which is what makes it unused.
    /// </summary>
    IEnumerable<string> Users(string name) => users.GetValueOrDefault(name) ?? [];

    // Members of a marked type bear no marks of their own.
    static bool IsAlive(string user, HashSet<string> unused) => !unused.Contains(user) && !unused.Contains(TypeOf(user));

    /// <summary>
    /// Starts at the declaring type, so a type is not within itself, and climbs through all outer
    /// types.
    /// </summary>
    static bool IsWithin(IMemberDefinition member, HashSet<string> unused)
    {
        for (var type = member.DeclaringType; type is not null; type = type.DeclaringType)
            if (unused.Contains(type.FullName))
                return true;
        return false;
    }

    /// <summary>
    /// "Dwellory.Customer::Leave" gives "Dwellory.Customer"; the name of a type has no "::" and
    /// comes back whole.
    /// </summary>
    static string TypeOf(string name) => name.Split("::")[0];

    /// <summary>
    /// The attribute is compared by its short name, as it is read from the file and not loaded as a
    /// type.
    /// </summary>
    static bool IsMarked(IMemberDefinition member) =>
        member.CustomAttributes.Any(static attribute => attribute.AttributeType.Name == nameof(NotUsedAttribute));

    /// <summary>
    /// A mark covers everything inside: the search climbs outward and ends with null above a
    /// top-level type.
    /// </summary>
    static bool IsOfMarked(IMemberDefinition? member) => member is not null && (IsMarked(member) || IsOfMarked(member.DeclaringType));

    /// <summary>Others may call it. What only a marked member uses needs no mark.</summary>
    static bool IsSeen(IMemberDefinition member) => member switch
    {
        TypeDefinition type => type.IsPublic || type.IsNestedPublic,
        PropertyDefinition property => Accessors(property).Any(IsSeen),
        EventDefinition happening => IsSeen(happening.AddMethod),
        MethodDefinition method => method.IsPublic || method.IsFamily,
        FieldDefinition field => field.IsPublic,
        _ => false,
    };

    // ---- what there is

    static IEnumerable<TypeDefinition> AllTypes(ModuleDefinition module) => module.Types.SelectMany(WithNested);
    /// <summary>
    /// The type itself comes first, then its nested types at every depth, so callers needn't
    /// descend on their own.
    /// </summary>
    static IEnumerable<TypeDefinition> WithNested(TypeDefinition type) => type.NestedTypes.SelectMany(WithNested).Prepend(type);

    /// <summary>The compiler has made it.</summary>
    static bool IsMade(TypeDefinition? type) => type is not null
        && (type.Name.Contains('<') || type.CustomAttributes.Any(static attribute => attribute.AttributeType.Name == "GeneratedCodeAttribute")
            || type.BaseType?.Name == "JsonSerializerContext" || IsMade(type.DeclaringType));

    /// <summary>The members that somebody has to call by name. The save's fields are there to be stored.</summary>
    static IEnumerable<IMemberDefinition> MembersOf(TypeDefinition type) =>
        type.BaseType?.Name is "MulticastDelegate" || type.Name.StartsWith("Storage", StringComparison.Ordinal) ? []
        : type.Properties.Where(static property => !Accessors(property).Any(IsCalledByOthers) && property.Name != "EqualityContract")
            .Concat<IMemberDefinition>(type.Events.Where(static happening => !IsCalledByOthers(happening.AddMethod)))
            .Concat(type.Fields.Where(field => !field.Name.Contains('<') && !field.IsLiteral && !field.IsSpecialName && type.Events.All(happening => happening.Name != field.Name)))
            .Concat(type.Methods.Where(method => !method.IsSpecialName && !method.Name.Contains('<') && !IsCalledByOthers(method) && !IsOfRecord(method)));

    static IEnumerable<FieldDefinition> SeenConstants(TypeDefinition type) =>
        type.Fields.Where(static field => field.IsLiteral && !field.IsPrivate);

    /// <summary>
    /// A property may lack either accessor; OfType drops the null.
    /// </summary>
    static IEnumerable<MethodDefinition> Accessors(PropertyDefinition property) =>
        new[] { property.GetMethod, property.SetMethod }.OfType<MethodDefinition>();

    /// <summary>Through a base class or an interface.</summary>
    static bool IsCalledByOthers(MethodDefinition method) =>
        method.HasOverrides || method.IsVirtual && (!method.IsNewSlot || method.DeclaringType.Interfaces
            .Any(face => face.InterfaceType.Resolve().Methods.Any(called => called.Name == method.Name)));

    /// <summary>
    /// Records get methods of these names without anybody writing them. They are passed over by
    /// name, in other types as well.
    /// </summary>
    static bool IsOfRecord(MethodDefinition method) =>
        method.Name is "PrintMembers" or "Equals" or "Deconstruct" or "GetHashCode" or "ToString";

    /// <summary>
    /// Accessor prefixes are taken off here and in FollowMethod, so a call of get_Name counts as a
    /// use of the property Name.
    /// </summary>
    static string NameOf(IMemberDefinition member) =>
        member is TypeDefinition ? member.FullName : $"{member.DeclaringType.FullName}::{Plain(member.Name)}";

    // ---- who uses whom

    void Use(string name, string user)
    {
        // A recursive method must not keep itself alive.
        if (name == user)
            return;
        if (!users.TryGetValue(name, out var known))
            users[name] = known = [];
        known.Add(user);
    }

    void Use(TypeReference? type, string user)
    {
        // List<Customer> uses both the list and Customer. The recursion also reaches arguments
        // inside arguments.
        if (type is GenericInstanceType generic)
            foreach (var argument in generic.GenericArguments)
                Use(argument, user);
        // GetElementType strips arrays and generic arguments, so the name matches that of the
        // definition. Null comes from types without a base, such as interfaces.
        if (type is not null)
            Use(type.GetElementType().FullName, user);
    }

    void FollowType(TypeDefinition type)
    {
        if (!IsMade(type))
        {
            Use(type.BaseType, type.FullName);
            // The field is the user here, not its type, so a type named by nothing but an unused
            // field is unused, too.
            foreach (var field in type.Fields)
                Use(field.FieldType, NameOf(field));
        }
        else if (IsMade(OwnerOf(type)))
            return;
        // Methods of lambdas and flows are followed even though their types are made, because they
        // hold the text of written members. Other generated code has returned above and keeps
        // nothing alive.
        foreach (var method in type.Methods)
            FollowMethod(method, Writer(method));
    }

    void FollowMethod(MethodDefinition method, string user)
    {
        // Types in a signature count as used by the method, even if it is abstract and has no
        // body.
        Use(method.ReturnType, user);
        foreach (var parameter in method.Parameters)
            Use(parameter.ParameterType, user);
        if (!method.HasBody)
            return;
        foreach (var step in method.Body.Instructions)
            switch (step.Operand)
            {
                case string text:
                    foreach (var owner in ownersOfTexts[text])
                        Use(owner, user);
                    break;
                // Has to stand before the next case, for a TypeReference is a MemberReference,
                // too.
                case TypeReference type:
                    Use(type, user);
                    break;
                case MemberReference member:
                    Use(member.DeclaringType, user);
                    // The type arguments of a call, as in GetStorage<StorageCook>(), stand in the
                    // call and not in the declaring type.
                    if (member is GenericInstanceMethod generic)
                        foreach (var argument in generic.GenericArguments)
                            Use(argument, user);
                    // Without the generic arguments the name equals what NameOf gives for the
                    // definition.
                    Use($"{member.DeclaringType.GetElementType().FullName}::{Plain(member.Name)}", user);
                    break;
            }
    }

    /// <summary>The type in whose text it stands, for lambdas and flows, too.</summary>
    static TypeDefinition OwnerOf(TypeDefinition type) =>
        type.Name.StartsWith('<') && type.DeclaringType is { } outer ? OwnerOf(outer) : type;

    /// <summary>The member in whose text a method stands, for lambdas and flows, too.</summary>
    static string Writer(MethodDefinition method)
    {
        var (name, type) = (method.Name, method.DeclaringType);
        // A lambda <Leave>b__0 in the class <>c keeps its own name, as nothing stands between the
        // brackets of <>c. For a flow, MoveNext in <Leave>d__3, the class has the telling name and
        // replaces it. Both climb to the written type and end as its Leave.
        for (; type.Name.StartsWith('<') && type.DeclaringType is not null; type = type.DeclaringType)
            name = type.Name.IndexOf('>') > 1 ? type.Name : name;
        return $"{type.FullName}::{Plain(name.StartsWith('<') && name.IndexOf('>') is > 1 and var end ? name[1..end] : name)}";
    }

    /// <summary>
    /// Splitting in two at most keeps later underscores: get_max_level gives max_level, while
    /// on_click stays as it is.
    /// </summary>
    static string Plain(string name) => name.Split('_', 2) is ["get" or "set" or "add" or "remove", var rest] ? rest : name;
}
