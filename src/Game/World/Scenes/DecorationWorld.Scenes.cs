using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;

namespace Dwellory;

/// <summary>
/// The characters on the map and their little scenes. One scene plays once at a time; besides, each character has one that
/// loops for ever. A scene's path is "area/name".
/// </summary>
public sealed partial class DecorationWorld
{
    const float ArrivalSeconds = 0.3f;

    readonly OrderedDictionary<string, int> npcAreas = [];
    readonly Dictionary<string, DecorationNpcComponent> npcs = [];
    readonly Dictionary<string, DecorationStoryComponent> stories = [];
    readonly Dictionary<string, Cutscene> foreverScenes = [];
    Cutscene? playingOnce;

    /// <summary>Notes which characters an area brings.</summary>
    public void LoadStoryData(DecorationArea area)
    {
        if (Content is not null)
            foreach (var name in PackedText.Split(area.Config.UnlockSceneNpc))
                npcAreas[name] = area.Id;
    }

    public bool TryPreloadStory(string storyPath) =>
        int.TryParse(storyPath.Split('/')[0], out var areaId) && HasArt(areaId) && TryLoadStory(storyPath, out _);

    public bool TryPreloadNpc(string npcName) =>
        npcAreas.TryGetValue(npcName, out var areaId) && HasArt(areaId) && TryLoadNpc(npcName, out _);

    // The path may come from a save: nothing but a scene of the game's own can be named by it.
    public bool TryLoadStory(string storyPath, [NotNullWhen(true)] out DecorationStoryComponent? story)
    {
        if (stories.TryGetValue(storyPath, out story))
            return true;
        if (Content is not { } content || !ScenePath().IsMatch(storyPath) ||
            ResourcesManager.Instance.LoadResource<string>("WorldStoryPackData/" + storyPath) is not { } text)
            return false;
        try
        {
            story = stories[storyPath] = SceneReader.Read(storyPath.Split('/')[1], text, content);
        }
        catch (Exception error) when (error is FormatException or XmlException or OverflowException)
        {
            Log.Error($"The little scene '{storyPath}' can't be read", error);
            return false;
        }
        story.Node.SetParent(content.Find("StoryRoot") ?? content.AddChild("StoryRoot"), keepWorldPlace: false);
        return true;
    }

    public bool TryLoadNpc(string npcName, [NotNullWhen(true)] out DecorationNpcComponent? npc)
    {
        if (npcs.TryGetValue(npcName, out npc))
            return true;
        if (!npcAreas.TryGetValue(npcName, out var areaId) ||
            ResourcesManager.Instance.LoadResource<Template>($"WorldNpc/{areaId}/{npcName}")?.Create(Content) is not { } node)
            return false;
        npc = npcs[npcName] = node.GetOrAdd<DecorationNpcComponent>();
        if (node.GetInTree<Animator>() is not null)
            npc.PlayAnimationWithCheck("walk", true, DecorationWalkDirection.Down, 1, true);
        return true;
    }

    /// <param name="callback">
    /// Runs once, after the scene's end or when another takes its place; never for a scene that plays for ever.
    /// </param>
    /// <param name="quickEnd">All of it happens at once.</param>
    public Cutscene? PlayStory(string storyPath, Action? callback, bool quickEnd, bool playForever)
    {
        DebugUtil.Log("PlayStory: " + storyPath + ", quickEnd: " + quickEnd + ", playForever: " + playForever);
        if (!TryLoadStory(storyPath, out var story))
        {
            DebugUtil.LogError("DecorationWorld.PlayStory error, not found story: " + storyPath);
            if (!playForever)
                callback?.Invoke();
            return null;
        }

        var cutscene = story.Cutscene;
        if (!playForever)
        {
            playingOnce?.Node.Active = false;
            playingOnce = cutscene;
        }
        Cast(story, playForever);
        story.Node.Active = true;
        cutscene.Stop();
        if (!playForever)
            cutscene.WhenFinished(() => Tween.Later(0, callback, ignoreTimeScale: true));
        if (quickEnd)
            SkipCutScene(cutscene);
        else
            cutscene.Play();
        return cutscene;
    }

    /// <summary>Lets all of a cutscene happen at once, without covering the screen. One that loops begins again.</summary>
    public static void SkipCutScene(Cutscene cutscene)
    {
        UIRoot.Instance.IgnoreMaskLoading = true;
        cutscene.Skip();
        UIRoot.Instance.IgnoreMaskLoading = false;
        if (cutscene.IsLooping)
            cutscene.Play();
    }

    /// <summary>Ends the scene that plays once, where it is.</summary>
    public void ClearStory()
    {
        End(playingOnce);
        playingOnce = null;
    }

    public void OnStoryEnd()
    {
        ClearStory();
        Evening?.OnStoryEnd();
        ResumeAllNpcForeverAnimation();
    }

    /// <param name="indexData">Who cheers how: "Tansy,0#Pim,1".</param>
    public void NpcBeHappy(string indexData)
    {
        foreach (var entry in PackedText.Split(indexData))
            if (entry.Split(',') is not [var name, var cheer, ..])
                DebugUtil.LogError("NpcBeHappy indexData error: " + indexData);
            else if (npcs.GetValueOrDefault(name) is { Node.Active: true } npc)
                npc.BeHappy(int.TryParse(cheer, out var index) ? index : 0);
    }

    bool HasArt(int areaId) => areas.GetValueOrDefault(areaId) is { ResourceLoaded: true };

    void Cast(DecorationStoryComponent story, bool playForever)
    {
        foreach (var (name, isActive, position) in story.NpcNameList.Zip(story.NpcActiveList, story.NpcLocalPositionList))
        {
            if (!TryLoadNpc(name, out var npc))
            {
                Log.Error("not found npc: " + name);
                continue;
            }
            (npc.Node.Active, npc.Node.Position) = (isActive, position);
            npc.BindStory(story);
            npc.HideTalkBubble(out _);
            if (!playForever)
                PauseNpcForeverAnimation(name);
        }
        foreach (var group in story.Node.GetAllInTree<ActorTrackGroup>())
            group.Actor = npcs.GetValueOrDefault(group.Node.Name.Split(' ')[0])?.Node;
    }

    static void End(Cutscene? cutscene)
    {
        cutscene?.Stop();
        cutscene?.Node.Active = false;
    }

    // ---- scenes that play for ever

    /// <summary>The characters are about in the player's own home, and in no other.</summary>
    public void CheckForeverStory(bool fromLogin)
    {
        if (fromLogin)
            CheckConvertForeverStory();
        if (fromLogin || SceneFsm.IsAtHome)
            ApplyNpcForeverStory(true);
        else
            ClearNpcForeverStory();
    }

    /// <summary>Once for each player: takes the characters' scenes from the stories that were told, the latest first.</summary>
    public void CheckConvertForeverStory()
    {
        var player = UserDataMoudule.Instance;
        if (player.GetResourceAmount(ConstDefine.RESOURCE_TAG_STORY_FOREVER_CONVERT) != 0)
            return;
        var scenes = Storage.WorldNpcStoryDict;
        scenes.Clear();
        foreach (var storyId in player.StorageCook.StoryModel.StoryDict.Where(story => story.Value.State == 1)
            .Select(story => story.Key).OrderDescending())
        {
            HashSet<int> walked = [];
            for (var id = storyId; walked.Add(id) && Config.Stories.GetStoryConfig(id) is { } row; id = row.NextId)
                foreach (var entry in PackedText.Split(row.NpcForeverStory))
                    if (entry.Split(',') is [var name, var path, ..] && !scenes.ContainsKey(name))
                        scenes[name] = path;
        }
        player.SetResourceAmount(ConstDefine.RESOURCE_TAG_STORY_FOREVER_CONVERT, 1, true);
    }

    /// <summary>Starts each character's scene, if it has one by now.</summary>
    public void ApplyNpcForeverStory(bool quickEnd)
    {
        foreach (var name in npcAreas.Keys)
            if (FindForeverStory(name) is { } path)
                PlayForever(name, path, quickEnd);
    }

    /// <summary>Brings the characters that have waited for a building which stands now. They are glad to see it.</summary>
    public void WelcomeNpcs()
    {
        foreach (var name in npcAreas.Keys.Where(name => !foreverScenes.ContainsKey(name)))
            if (FindForeverStory(name) is { } path)
            {
                PlayForever(name, path, quickEnd: false);
                Greet(name);
                npcs[name].Node.Alpha = 0;
                npcs[name].Node.FadeTo(1, ArrivalSeconds);
            }
    }

    /// <summary>Lets the character cheer that is seen at a place of the world. False when there is none.</summary>
    public bool GreetAt(Vector2 place)
    {
        var name = foreverScenes.Keys.FirstOrDefault(name => npcs.GetValueOrDefault(name) is { } npc && IsOnItsRound(npc) && npc.Covers(place));
        if (name is not null)
            Greet(name);
        return name is not null;
    }

    // Its round waits for it.
    void Greet(string npcName) => foreverScenes[npcName].Pause(npcs[npcName].Greet());

    /// <summary>
    /// The stored scene of a character if it can play by now, or else the one of its own name when all that it waits for is built.
    /// </summary>
    string? FindForeverStory(string npcName)
    {
        if (Storage.WorldNpcStoryDict.TryGetValue(npcName, out var given) && TryPreloadStory(given))
            return given;
        var usual = $"{npcAreas.GetValueOrDefault(npcName)}/{npcName}";
        return TryPreloadStory(usual) && stories[usual].After.All(point => Map.FindBuildingPoint(point) is { HasBuilding: true }) ? usual : null;
    }

    /// <summary>Gives a character another scene, also for later runs.</summary>
    public void UpdateNpcForeverAnimation(string npcName, string storyPath, bool quickEnd)
    {
        Storage.WorldNpcStoryDict[npcName] = storyPath;
        if (FindForeverStory(npcName) is { } path)
            PlayForever(npcName, path, quickEnd);
    }

    void PlayForever(string npcName, string storyPath, bool quickEnd)
    {
        if (foreverScenes.Remove(npcName, out var earlier))
            End(earlier);
        if (PlayStory(storyPath, null, quickEnd, playForever: true) is { } cutscene)
            foreverScenes.TryAdd(npcName, cutscene);
    }

    public void ClearNpcForeverStory()
    {
        PauseAllNpcForeverAnimation();
        foreach (var npc in npcs.Values)
        {
            npc.HideTalkBubble(out _);
            npc.Node.Active = false;
        }
    }

    /// <summary>The character plays its forever scene, not a part in another one.</summary>
    public bool IsOnItsRound(DecorationNpcComponent npc) =>
        foreverScenes.Any(scene => scene.Value.Node.Active && npcs.GetValueOrDefault(scene.Key) == npc);

    public void PauseNpcForeverAnimation(string npcName) => foreverScenes.GetValueOrDefault(npcName)?.Node.Active = false;

    public void ResumeNpcForeverAnimation(string npcName)
    {
        if (!foreverScenes.TryGetValue(npcName, out var cutscene))
            return;
        cutscene.Node.Active = true;
        SkipCutScene(cutscene);
    }

    public void PauseAllNpcForeverAnimation()
    {
        foreach (var name in foreverScenes.Keys)
            PauseNpcForeverAnimation(name);
    }

    public void ResumeAllNpcForeverAnimation()
    {
        foreach (var (name, _) in foreverScenes.Where(scene => !scene.Value.Node.Active).ToList())
            ResumeNpcForeverAnimation(name);
    }

    [GeneratedRegex(@"\A[0-9]+/[A-Za-z0-9_]+\z")]
    private static partial Regex ScenePath();
}
