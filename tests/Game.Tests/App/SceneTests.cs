/*
 * Checks the state machine of the scenes and how managers come into being. The machine gets the
 * test object as its target, so the nested states can write their Enter and Exit calls into its
 * steps list. Made and Placed count the calls of InitImmediately, which tells a created manager
 * from one that was found.
 */
namespace Game.Tests.App;

public sealed class SceneTests
{
    readonly List<string> steps = [];
    readonly FsmStateMachine<SceneTests> machine;

    public SceneTests()
    {
        Stage.Reset();
        machine = new(this);
    }

    [Fact]
    public void A_change_remembers_the_scene_before_and_a_forced_one_does_not()
    {
        State world = new("world"), game = new("game"), login = new("login");
        machine.InitCurrentState(world, []);
        machine.ChangeState(game, []);
        // ChangeState has stored world as the previous state. InitCurrentState leaves game and
        // enters login but doesn't touch that, so the previous one is still world and not game.
        machine.InitCurrentState(login, []);
        Assert.Equal((login, world), (machine.GetCurrentState(), machine.GetPreviousState()));
        Assert.Equal(["enter world", "exit world", "enter game", "exit game", "enter login"], steps);
    }

    [Fact]
    public void Managers_are_made_once_and_those_of_the_scene_are_taken_as_they_are()
    {
        Assert.Same(Made.Instance, Made.Instance);
        Assert.Equal(1, Made.Instance.Inits);

        // The component must be in the tree before Instance is first read. It is then found there
        // and not initialized, so its count stays at 0.
        var placed = Stage.Root.AddChild("Root").Add<Placed>();
        Assert.Same(placed, Placed.Instance);
        Assert.Equal(0, placed.Inits);
    }

    sealed class State(string name) : FsmState<SceneTests>
    {
        public override void Enter(object[] objs) => mTarget.steps.Add("enter " + name);
        public override void Exit() => mTarget.steps.Add("exit " + name);
    }

    sealed class Made : Manager<Made>
    {
        public int Inits;
        public override void InitImmediately() => Inits++;
    }

    sealed class Placed : Manager<Placed>
    {
        public int Inits;
        public override void InitImmediately() => Inits++;
    }
}
