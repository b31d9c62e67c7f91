using System.Numerics;
using System.Runtime.InteropServices;

namespace Dwellory.Engine;

/// <summary>
/// A scene object: a name, a place, children and components. y points up, angles turn counter-clockwise and are
/// given in degrees; a negative x scale mirrors the object with all that stands in it.
/// </summary>
public sealed class Node
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Vector3 position;
    float rotation;
    Vector2 scale = Vector2.One;
    Pose pose = Pose.Rest;
    bool active = true;
    bool placeIsOld = true;
    Matrix3x2 toWorld;
    float worldZ;

    /// <summary>What drawing remembers of the object.</summary>
    internal Trace Trace;

    public Node(string name, Node? parent = null)
    {
        Name = name;
        parent?.Attach(this, parent.children.Count);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => children;
    public IReadOnlyList<Component> Components => components;

    // For walks over the whole tree that change nothing in it.
    internal ReadOnlySpan<Node> ChildSpan => CollectionsMarshal.AsSpan(children);
    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    /// <summary>
    /// True once the object has been destroyed. Whoever keeps an object over time asks <see cref="NodeTools.Alive(Node?)"/>.
    /// </summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own flag. It shows and lives only while all its parents are active too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            Parent?.ContentChanged();
            if (Parent is null ? IsRoot : Parent.ActiveInTree)
                SetAlive(value);
        }
    }

    /// <summary>True while the object and all above it are active and part of the stage.</summary>
    public bool ActiveInTree { get; private set; }

    internal bool IsRoot { get; private init; }

    /// <summary>The part of a template that describes the object, if it came from one.</summary>
    internal TemplateNode? MadeFrom { get; init; }

    /// <summary>Opacity of the object and all that stands in it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The opacity in which the object shows: its own with its pose's.</summary>
    internal float Opacity => Alpha * pose.Alpha;

    internal static Node CreateRoot(string name) => new(name) { IsRoot = true, ActiveInTree = true };

    // ---- place

    /// <summary>Place within the parent; for an object with a rectangle this is where its pivot lies.</summary>
    public Vector3 Position
    {
        get => Rect is null ? position : new Vector3(Rect.PivotInParent, position.Z);
        set
        {
            Rect?.PivotInParent = new Vector2(value.X, value.Y);
            position = value;
            PlaceChanged();
        }
    }

    /// <summary>Turn in degrees, counter-clockwise.</summary>
    public float Rotation
    {
        get => rotation;
        set { if (rotation != value) { rotation = value; PlaceChanged(); } }
    }

    public Vector2 Scale
    {
        get => scale;
        set { if (scale != value) { scale = value; PlaceChanged(); } }
    }

    /// <summary>How motion moves the object away from its place at the moment.</summary>
    public Pose Pose
    {
        get => pose;
        set { if (pose != value) { pose = value; PlaceChanged(); } }
    }

    /// <summary>
    /// The object's rectangle, or null for an object that is only a point. <see cref="NodeTools.WithRect"/> gives it one.
    /// </summary>
    public Rect? Rect { get; internal set; }

    public Vector3 WorldPosition
    {
        get { UpdatePlace(); return new Vector3(toWorld.M31, toWorld.M32, worldZ); }
        set
        {
            if (Parent is null) { Position = value; return; }
            Matrix3x2.Invert(Parent.ToWorld, out var inverse);
            var local = Vector2.Transform(new Vector2(value.X, value.Y), inverse);
            Position = new Vector3(local, value.Z - Parent.WorldZ);
        }
    }

    /// <summary>Moves it to a point of the world, at the depth that it has.</summary>
    public void PlaceAt(Vector2 world) => WorldPosition = new Vector3(world, WorldZ);

    /// <summary>Depth on the map: larger is farther away.</summary>
    public float WorldZ { get { UpdatePlace(); return worldZ; } }

    /// <summary>From this object's space to the world's.</summary>
    public Matrix3x2 ToWorld { get { UpdatePlace(); return toWorld; } }

    public Vector2 WorldToLocal(Vector2 world)
    {
        Matrix3x2.Invert(ToWorld, out var inverse);
        return Vector2.Transform(world, inverse);
    }

    public Vector2 LocalToWorld(Vector2 local) => Vector2.Transform(local, ToWorld);

    void UpdatePlace()
    {
        if (!placeIsOld)
            return;
        var at = Position;
        var turn = rotation + pose.Turn;
        var size = scale * pose.Scale;
        var (sin, cos) = turn == 0 ? (0f, 1f) : MathF.SinCos(turn * (MathF.PI / 180));
        var local = new Matrix3x2(cos * size.X, sin * size.X, -sin * size.Y, cos * size.Y, at.X + pose.Shift.X, at.Y + pose.Shift.Y);
        toWorld = Parent is null ? local : local * Parent.ToWorld;
        worldZ = at.Z + (Parent?.WorldZ ?? 0);
        placeIsOld = false;
    }

    /// <summary>Marks the place of this object and of all in it as old. Below an old place everything is old already.</summary>
    internal void PlaceChanged()
    {
        if (placeIsOld)
            return;
        placeIsOld = true;
        foreach (var child in children)
            child.PlaceChanged();
    }

    /// <summary>The rectangle changed its size: what is anchored to it moves, and a layout around it must look again.</summary>
    internal void SizeChanged()
    {
        PlaceChanged();
        foreach (var child in children)
            child.Rect?.ParentResized();
        ContentChanged();
        Parent?.ContentChanged();
    }

    internal void ContentChanged()
    {
        for (var i = 0; i < components.Count; i++)
            components[i].TellContentChanged();
    }

    // ---- tree

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Canvas.OrderChanged();
            Parent.ContentChanged();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;
    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Hangs the object under another one, keeping either its place in the world or its place within the parent.</summary>
    public void SetParent(Node? parent, bool keepWorldPlace = true)
    {
        if (parent == Parent || IsDestroyed)
            return;
        if (parent?.IsUnder(this) == true)
            throw new InvalidOperationException($"'{Name}' can't hang under its own part '{parent.Name}'.");

        var world = keepWorldPlace ? WorldPosition : default;
        var (worldTurn, worldScale) = keepWorldPlace ? Spread(ToWorld) : default;
        Parent?.children.Remove(this);
        Parent?.ContentChanged();
        Parent = null;
        if (parent is not null)
            parent.Attach(this, parent.children.Count);
        else if (ActiveInTree)
            SetAlive(false);
        Rect?.ParentResized();
        placeIsOld = false;
        PlaceChanged();
        if (!keepWorldPlace)
            return;
        var (parentTurn, parentScale) = parent is null ? (0, Vector2.One) : Spread(parent.ToWorld);
        rotation = worldTurn - parentTurn;
        scale = new Vector2(Divide(worldScale.X, parentScale.X), Divide(worldScale.Y, parentScale.Y));
        PlaceChanged();
        WorldPosition = world;

        static float Divide(float value, float by) => by == 0 ? value : value / by;
    }

    static (float Turn, Vector2 Scale) Spread(in Matrix3x2 m)
    {
        var mirrored = m.M11 * m.M22 - m.M12 * m.M21 < 0;
        var x = MathF.Sqrt(m.M11 * m.M11 + m.M12 * m.M12) * (mirrored ? -1 : 1);
        var y = MathF.Sqrt(m.M21 * m.M21 + m.M22 * m.M22);
        var turn = MathF.Atan2(-m.M21, m.M22) * (180 / MathF.PI);
        return (turn, new Vector2(x, y));
    }

    void Attach(Node child, int index)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"'{child.Name}' can't hang under '{Name}', which is destroyed.");
        child.Parent = this;
        children.Insert(index, child);
        Canvas.OrderChanged();
        ContentChanged();
        var lives = ActiveInTree && child.active;
        if (lives != child.ActiveInTree)
            child.SetAlive(lives);
    }

    // ---- components

    /// <summary>
    /// Adds a component. On an object that lives it is created and enabled at once; its start comes before its first frame.
    /// </summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        component.Node = this;
        components.Add(component);
        if (ActiveInTree)
            component.Wake();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Takes a component off; what it had bound to buttons and events goes with it.</summary>
    public void Remove(Component component)
    {
        if (components.Remove(component))
            component.Retire();
    }

    void SetAlive(bool lives)
    {
        ActiveInTree = lives;
        // Hooks may add, remove and switch: walk over what stood there before them.
        if (lives)
        {
            for (var i = 0; i < components.Count && ActiveInTree; i++)
                components[i].Wake();
        }
        else
        {
            for (var i = components.Count - 1; i >= 0; i--)
                if (i < components.Count)
                    components[i].Sleep();
        }
        for (var i = 0; i < children.Count && ActiveInTree == lives; i++)
        {
            var child = children[i];
            if (child.active && child.ActiveInTree != lives)
                child.SetAlive(lives);
        }
    }

    // ---- end

    /// <summary>Destroys the object at the end of the frame. It counts as destroyed from now on.</summary>
    public void Destroy()
    {
        if (IsDestroyed || IsRoot)
            return;
        MarkDestroyed();
        Stage.DestroyLater(this);
    }

    /// <summary>Destroys the object before this call returns.</summary>
    public void DestroyNow()
    {
        if (IsRoot)
            return;
        MarkDestroyed();
        Dissolve();
    }

    public void DestroyChildren()
    {
        for (var i = children.Count - 1; i >= 0; i--)
            children[i].Destroy();
    }

    void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var child in children)
            child.MarkDestroyed();
    }

    internal void Dissolve()
    {
        var parent = Parent;
        if (ActiveInTree)
            SetAlive(false);
        End();
        if (parent is null)
            return;
        parent.children.Remove(this);
        parent.ContentChanged();
        Parent = null;
    }

    void End()
    {
        for (var i = 0; i < children.Count; i++)
            children[i].End();
        for (var i = components.Count - 1; i >= 0; i--)
            if (i < components.Count)
                components[i].Retire();
        components.Clear();
    }

    public override string ToString() => this.PathText();
}
