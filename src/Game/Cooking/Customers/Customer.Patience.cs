/*
 * Turns the seconds of patience that are left into a mood, a bubble display and a speed of loss.
 * While the order shows, Wait takes time off PatientTime and calls RefreshPatience, which compares
 * the ratio with the steps of the customer type and passes on what changed. Candy and muffin
 * refill PatientTime and leave mood and progress to the next refresh. Much of this uses Avatar and
 * OrderController, so the customer needs a seat first.
 */
namespace Dwellory;

/// <summary>A customer's patience, and what helps it.</summary>
public sealed partial class Customer
{
    const float BigFoodHeight = 40;
    const float ComboSeconds = 2;

    Node? bigFoodEffect;

    public float GetCurrentPatienceRatio() => PatientTime / MaxPatientTime;

    public PatienceStageEnum GetCurrentPatienceStage()
    {
        // The steps must rise from first to last. The comparisons are strict, so an edge belongs
        // to the worse mood: with steps 0.2, 0.5 and 0.8, a ratio of 0.5 is upset.
        var steps = CustomerTypeConfig.PatientSteps;
        var ratio = GetCurrentPatienceRatio();
        return ratio > steps[2] ? PatienceStageEnum.E_Happy
            : ratio > steps[1] ? PatienceStageEnum.E_Normal
            : ratio > steps[0] ? PatienceStageEnum.E_Upset
            : PatienceStageEnum.E_Angry;
    }

    /// <summary>Seconds of patience that a second costs.</summary>
    public float GetCurrentPatienceDecSpeed() => GetCurrentPatienceStage() switch
    {
        PatienceStageEnum.E_Happy => CustomerTypeConfig.DecPatienceSpeed[0],
        PatienceStageEnum.E_Upset => CustomerTypeConfig.DecPatienceSpeed[1],
        PatienceStageEnum.E_Angry => CustomerTypeConfig.DecPatienceSpeed[2],
        _ => 1,
    };

    /// <summary>Lets mood and bubble show the patience that is left.</summary>
    public void RefreshPatience()
    {
        var stage = GetCurrentPatienceStage();
        if (stage != PatienceStage)
        {
            OrderController.SetStage(stage);
            // While the joy over a finished order plays, a new stage must not replace that action.
            // The stage itself still moves on.
            if (!CanNotRefreshEmotion)
                Avatar!.StandWithEmotion(GetEmotionNameByPatienceStage(stage, isWalkOut: false), null);
            if (stage == PatienceStageEnum.E_Angry)
                Avatar!.Hum("angry");
            // Remembered so that the next refresh doesn't start the same mood and sound again;
            // WalkOut also picks its mood from it.
            PatienceStage = stage;
        }
        // FinishOrder adds this share to the level's total patience, so it has to be kept up to
        // date here.
        CurrentProcess = GetCurrentPatienceRatio();
        OrderController.SetProgress(CurrentProcess);
    }

    /// <summary>
    /// Being served softens the exit: an angry customer with a complete order leaves as normal, one
    /// without it leaves angry. A happy stage shows as normal at the seat and as happy only on the
    /// way out.
    /// </summary>
    public string GetEmotionNameByPatienceStage(PatienceStageEnum stage, bool isWalkOut) => stage switch
    {
        PatienceStageEnum.E_Angry when !isWalkOut || !IsServed => EmotionConst.C_Angry,
        PatienceStageEnum.E_Upset when !isWalkOut || !IsServed => EmotionConst.C_Upset,
        PatienceStageEnum.E_Happy when isWalkOut => EmotionConst.C_Happy,
        _ => EmotionConst.C_Normal,
    };

    /// <summary>Sets the patience to the edge of a stage, from 1.</summary>
    public void SetCustomerPatience(int stage)
    {
        // Stages count from 1 and the list from 0, so stage 1 takes the first step. A number
        // outside the list changes nothing.
        if (stage < 1 || stage > CustomerTypeConfig.PatientSteps.Count)
            return;
        PatientTime = MaxPatientTime * CustomerTypeConfig.PatientSteps[stage - 1];
        RefreshPatience();
    }

    /// <summary>The customer waits on, with all patience but for some seconds.</summary>
    public void ResetPatience(float gapTime)
    {
        // This state makes Tick run the waiting again, even for a customer who was about to leave.
        // With 40 seconds at most and a gap of 5, 35 are left.
        State = CustomerStateEnum.E_WaitFinishing;
        PatientTime = MaxPatientTime - gapTime;
        RefreshPatience();
    }

    /// <summary>
    /// Tick returns at once while this is set, so seating and leaving wait too, not just the loss
    /// of patience.
    /// </summary>
    [NotUsed] public void PausePatience() => PausePatienceNow = true;
    [NotUsed] public void ResumePatience() => PausePatienceNow = false;

    /// <summary>A candy has arrived.</summary>
    public void UseSmallFood()
    {
        // A candy that lands after the customer has stopped waiting has no effect.
        if (State != CustomerStateEnum.E_WaitFinishing)
            return;
        PatientTime = MaxPatientTime;
        OrderController.SplashSmallFood(null);
    }

    /// <summary>Shows that a muffin keeps the customer patient, or no longer does.</summary>
    public bool SetBigFoodEffectVisible(bool visible)
    {
        if (!visible)
        {
            // Hiding touches neither figure nor bubble, so Dismiss can call this for a customer
            // who never had a seat.
            if (bigFoodEffect.Alive())
                bigFoodEffect.Active = false;
            // Forgotten after hiding, so the next muffin asks the pool for a clone again.
            bigFoodEffect = null;
            return true;
        }
        // A second muffin keeps the effect that is already there. If the pool has none, the
        // patience is refilled all the same.
        if (bigFoodEffect is null && GameItemPool.Instance.GetClone(GamePrefabEnum.Happy) is { } effect)
        {
            bigFoodEffect = effect;
            // The customer's world position is converted to the space of the effect's parent; only
            // X is used, as the height comes from the row of customers.
            var place = effect.Parent!.WorldToLocal(new(Avatar!.GetPosition(false).X, Avatar.GetPosition(false).Y));
            effect.Move(place.X, LevelCollection.DeskCtr.NPCsNode.Position.Y + BigFoodHeight);
        }
        bigFoodEffect?.Active = true;
        PatientTime = MaxPatientTime;
        OrderController.SplashSmallFood(null);
        return true;
    }

    /// <summary>Praises a quick serving beside the food that came.</summary>
    public void AddComboEffect(int comboCount)
    {
        // A count without a step of its own gets neither picture nor sound.
        if (LevelCollection.ComboConfigs.Find(step => step.Id == comboCount) is not { } step)
            return;
        // Picture and sound are independent: a step without a picture can still be heard.
        if (step.Display && EffectOf(step) is { } kind && GameItemPool.Instance.GetClone(kind) is { } effect)
            ShowCombo(effect, comboCount);
        if (step.Audio != "")
            AudioManager.PlaySound(step.Audio);
    }

    const float ComboAside = 1.45f, ComboBelow = 1.25f; // world units from the bubble

    static GamePrefabEnum? EffectOf(ComboConfig step) => step.Effect switch
    {
        5 => GamePrefabEnum.Combo5,
        4 => GamePrefabEnum.Combo4,
        3 => GamePrefabEnum.Combo3,
        _ => null,
    };

    void ShowCombo(Node effect, int comboCount)
    {
        effect.Active = true;
        SetText("Number", "+" + GameHelper.Instance.GetComboReward(LevelCollection, comboCount));
        SetText("Combo/Number_Combo_lingt", comboCount.ToString());
        SetText("Combo/Number_Cmobo", comboCount.ToString());
        // Where the customer leans on the ledge: it hides neither the wishes that are left nor the face.
        if (OrderController.LastPrivideFoodTs is { } food)
            effect.WorldPosition = food.WorldPosition with
            {
                X = food.WorldPosition.X - ComboAside,
                Y = OrderController.Node.WorldPosition.Y - ComboBelow
            };
        OrderController.SetFoodCheckedDelayTime(ComboSeconds);
        // Shown as long as the delay given to the order above, then hidden.
        Tween.Later(ComboSeconds, () => effect.Active = false);

        // A path that the effect doesn't have is passed over.
        void SetText(string path, string text) => effect.Find(path)?.GetOrAdd<LocalizeTextLabel>().SetText(text);
    }
}
