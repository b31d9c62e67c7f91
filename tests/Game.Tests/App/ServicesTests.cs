/*
 * Runs the game and watches what its services do over many frames. The class is a notification
 * service itself: once a test hands itself to NotificationManager, the reminders land in the
 * planned list. AudioManager takes names and obeys the switches, while the player of TorvikSDK
 * below it knows the sources by id or clip. Tests that need the tables or a window play until home
 * first.
 */
namespace Game.Tests.App;

/// <summary>Sounds, reminders and work on other threads, in the running game.</summary>
public sealed class ServicesTests : BuiltGame, INotificationService
{
    /// <summary>
    /// Reminders stay here in the order of their scheduling until they are cancelled or cleared;
    /// none of them goes off.
    /// </summary>
    readonly List<(int Id, TimeSpan Delay, string Title)> planned = [];

    void INotificationService.Schedule(int id, TimeSpan delay, string title, string message) => planned.Add((id, delay, title));
    void INotificationService.Cancel(int id) => planned.RemoveAll(message => message.Id == id);
    void INotificationService.Clear() => planned.Clear();

    [Fact]
    public void Sounds_have_ids_of_their_own_and_none_start_while_they_are_switched_off()
    {
        var first = AudioManager.PlaySound("sfx_button_s");
        Assert.Equal(first + 1, AudioManager.PlaySound("sfx_button_s", loop: true));
        // A sound that doesn't exist gives -1 and uses up no id. Neither does one refused while
        // sounds are off, which is why the last sound below gets first + 2.
        Assert.Equal(-1, AudioManager.PlaySound("sfx_of_silence"));

        AudioManager.SoundClose = true;
        Assert.Equal(-1, AudioManager.PlaySound("sfx_button_s"));
        AudioManager.SoundClose = false;
        Assert.Equal(first + 2, AudioManager.PlaySound("sfx_button_s"));
    }

    [Fact]
    public void The_switch_of_the_sounds_is_heard_when_they_come_back_and_holds_after_a_restart()
    {
        PlayUntilHome();
        UIManager.Instance.OpenWindow<CommonSetController>();
        Play(60);
        Click("ButtonSound");
        Play(60);
        Assert.True(AudioManager.SoundClose);
        // A second after the tap that switches the sounds off no click is playing, whereas the tap
        // that switches them on is itself heard.
        Assert.Null(ClickSound());
        Click("ButtonSound");
        Assert.NotNull(ClickSound());

        Click("ButtonMusic");
        Click("ButtonSound");
        Assert.Equal(2, UIManager.Instance.GetOpenWindow<CommonSetController>()!.Node.GetAllInTree<Image>(hidden: false).Count(static mark => mark.Node.Name == "sp2"));
        // Saving comes before both switches are set to false by hand, so the true values after the
        // restart can only stem from the storage.
        StorageManager.Instance.SaveToLocal();
        (AudioManager.SoundClose, AudioManager.MusicClose) = (false, false);
        Restart();
        PlayUntilHome();
        Assert.Equal((true, true), (AudioManager.SoundClose, AudioManager.MusicClose));

        static object? ClickSound() => TorvikSDK.Audio.AudioManager.Instance.GetSoundAudio(
            AudioManager.LoadAudio(Quenlo.AudioType.SOUND, "sfx_button_s")!);
    }

    [Fact]
    public void Who_leaves_is_reminded_and_told_when_the_energy_is_full()
    {
        NotificationManager.Instance.Service = this;
        Stage.TellPaused(true);
        Assert.Empty(planned); // the tables aren't read yet

        PlayUntilHome();
        Stage.TellPaused(true);
        // Four reminders don't depend on the energy. The fifth joins them below, when one unit is
        // missing. The second planning replaces the first, or the ids 1 to 4 would be listed
        // twice.
        Assert.Equal([1, 2, 3, 4], planned.Select(reminder => reminder.Id));
        Assert.Equal(Config.Common.NotificationConfigs[1].TimeInSecond, planned[0].Delay.TotalSeconds);
        Assert.Equal("Dwellory", planned[0].Title);

        EnergyModel.Instance.SetEnergy(EnergyModel.Instance.MaxEnergy() - 1);
        Stage.TellQuitting();
        Assert.Equal([1, 2, 3, 4, 5], planned.Select(reminder => reminder.Id));
        // A single unit is missing, so the wait can't be longer than one refill time.
        Assert.InRange(planned[^1].Delay.TotalSeconds, 1, Config.Common.GlobalConfig.EnergyRefillTime);
    }

    [Fact]
    public void A_refill_that_takes_a_year_plans_no_reminder_that_the_desktop_cannot_wait_for()
    {
        PlayUntilHome();
        EnergyModel.Instance.SetEnergy(0);
        // 365 days are 31,536,000 seconds, which fit an int. In milliseconds they are
        // 31,536,000,000, far above its limit of 2,147,483,647, so the assertion below also shows
        // that the wait doesn't overflow.
        Config.Common.GlobalConfig.EnergyRefillTime = (int)TimeSpan.FromDays(365).TotalSeconds;
        Assert.True(TimeSpan.FromMilliseconds(EnergyModel.Instance.MilisecondsBeforeEnergyFull()).TotalDays > 360);

        using var desktop = new Dwellory.Desktop.DesktopNotifications();
        NotificationManager.Instance.Service = desktop;
        Assert.Null(Record.Exception(NotificationManager.Instance.PushLocalNotifications));
    }

    [Fact]
    public void Music_gives_way_to_the_next_piece_and_waits_while_it_is_switched_off()
    {
        var player = TorvikSDK.Audio.AudioManager.Instance;
        var clip = ResourcesManager.Instance.LoadResource<Sound>("Audios/Sound/sfx_button_s")!;
        var first = player.PlayMusic(clip, loop: true);
        Play(2);
        var second = player.PlayMusic(clip, loop: true, fadeOutSeconds: 0.1f);
        Play(70); // it fades for a second
        Assert.Null(player.GetMusicAudio(first));
        Assert.NotNull(player.GetMusicAudio(second));

        AudioManager.MusicClose = true;
        player.GetMusicAudio(second)!.Stop();
        // This piece is asked for while music is off. It isn't looped, yet it is still known 70
        // frames later, because it waits instead of playing to its end.
        var third = player.PlayMusic(clip);
        Play(70);
        Assert.Null(player.GetMusicAudio(second));
        Assert.NotNull(player.GetMusicAudio(third));
        AudioManager.MusicClose = false;

        // The next level takes the song up where the last one has left it.
        AudioManager.PlayMusic("bgm_map1/bgm_map1");
        // 1,200 frames at 60 a second make 20 seconds of the song. The 5 seconds of the other song
        // don't count for it, so it goes on near 20.
        Play(20 * 60);
        AudioManager.PlayMusic("bgm_upgrade/bgm_upgrade");
        Play(5 * 60);
        AudioManager.PlayMusic("bgm_map1/bgm_map1");
        var song = AudioManager.LoadAudio(Quenlo.AudioType.MUSIC, "bgm_map1/bgm_map1")!;
        Assert.Equal(20, player.GetMusicAudio(song)!.Position, 0.5);
    }

    [Fact]
    public void Results_of_other_threads_are_taken_on_the_main_one()
    {
        var main = Environment.CurrentManagedThreadId;
        (int Worker, int Taker)? threads = null;
        // The work runs on a thread of its own, but the continuation needs frames on this one.
        // Blocking here without playing them would wait forever.
        Async.Run(() => Environment.CurrentManagedThreadId).ContinueInMainThread(worker => threads = (worker, Environment.CurrentManagedThreadId));
        RealTime.PlayUntil(() => threads is not null);
        Assert.NotEqual(main, threads!.Value.Worker);
        Assert.Equal(main, threads.Value.Taker);

        var count = 0;
        // The work repeats, so one registered continuation is called again and again. A second
        // request under the same name gets the same object, and one whose work returns a value is
        // refused, as the existing work has none to give.
        var work = Async.RunInBackground("counting", 1, () => { });
        work.ContinueInMainThread(() => count++);
        Assert.Same(work, Async.RunInBackground("counting", 1, () => { }));
        Assert.Throws<InvalidOperationException>(() => Async.RunInBackground("counting", 1, () => 5));
        RealTime.PlayUntil(() => count > 2);
        // Reset stops the repetition, but a round may still be under way on the other thread.
        // Waiting for IsFinished keeps it from running on after the test.
        ThreadDispatcher.Instance.Reset();
        RealTime.PlayUntil(() => work.IsFinished);
    }
}
