#include "baker/clips/ClipPlan.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

#include <sstream>

namespace
{
constexpr int         Finished = -1;  // the event without a number
constexpr const char* Stays    = "";

// Triggers that lead to the same end, each without the word "Trigger". Where its state has another name, that follows a "=".
struct Promise
{
    const char*      animator;
    std::string      endsIn;
    std::vector<int> events;  // all that the clip tells, in this order
    const char*      triggers;
};

const Promise Promises[] = {
    { "Batsman",
      Stays,
      {},
      "Stance StanceBalanced StanceBrute StanceDefensive StanceRadical DefaultIdle Ready RunnerIdle=Runner_Idle "
      "RBW_Run RBW_Run_R RBW_RunNonStriker BatsmanWalkAfterOut" },
    { "Batsman",
      Stays,
      { Finished },
      "Idle_v1=Idle_Batspin_v1 Idle_v2=Idle_v2 Idle_v3=BeforeStance_v2 Idle_v4=BeforeStance_v3 Idle_v5=BeforeStance_v4 "
      "Idle_v1_R=Idle_Batspin_v1_R Idle_v2_R=Idle_v2_R Idle_v3_R=BeforeStance_v2_R Idle_v4_R=BeforeStance_v3_R "
      "Idle_v5_R=BeforeStance_v4_R" },
    { "Batsman", "StanceDefensive", {}, "MoveFront=MoveStationaryFront MoveBack=MoveStationaryBack" },
    { "Batsman", "ShotSettle", {}, "_Defence_Leave _Radical_Leave _Brute_Leave Duck _HitByBall _LookBackOnBallMiss" },
    { "Batsman",
      "StopSettleLoop",
      {},
      "RBW_StopNormal=RBW_StraightRunStop_L RBW_RunStopStand _RBW_Dive RBW_RunDiveStand _RBW_DoubleRunCancel "
      "_Run_Double=Double_Run" },
    { "Batsman", "BendRunSlowStopSettle", {}, "RBW_StopAndTurn" },
    { "Batsman", "RBW_Run", {}, "RBW_Cancel" },
    { "Batsman", "Runner_Idle", {}, "RunnerReady=Runner_Ready SettleToCreaseFast SettleToCreaseSlow" },
    { "Stumps",
      Stays,
      {},
      "Idle Bowled_LeftStump_Pacer Bowled_MiddleStump_Pacer Bowled_RightStump_Pacer Bowled_LeftStump_Spinner_MF_M "
      "Bowled_RightStump_Spinner_MF_M Stumping" },
    { "PitchMarker", Stays, {}, "IdleBigAnim=IdleBig PitchPointSelection" },
    { "Fielder",
      "Idle",
      { 8, 4, 2, 3 },
      "Fast_RO_LO=FastBowler_RO_LO Fast_RR_LR=FastBowler_RR_LR Spin_RO_LO=SpinBowler_RO_LO Spin_RR_LR=SpinBowler_RR_LR "
      "FastBowler MediumPacer OffSpinner LegSpinner" },
    { "Fielder",
      Stays,
      {},
      "_Stance_FastBowler_R=Stance_FastBowler_v3_R _Stance_FastBowler_L=Stance_FastBowler_v3_L _Stance_FastBowler_v1 "
      "_Stance_Spinner_R=Stance_SpinBowler_R _Stance_Spinner_L=Stance_SpinBowler_L _Stance_Spinner_v1=Stance_SpinBowler_v1 "
      "IdleForBowler=Idle ReadyForStumping" },
    { "Fielder",
      "Idle",
      {},
      "CollectAroundStump Stumping=AroundStumps_Stumping StumpingSettle Appeal_v2=AppealStanding Appeal_v1_Bowler "
      "Appeal_v2_Bowler Appeal_v3_Bowler WicketCelebration_v1_Bowler WicketCelebration_v2_Bowler "
      "WicketCelebration_v3_Bowler" },
    { "Fielder", "Idle", { 7 }, "StumpingAppeal" },
    { "Fielder", "Idle", { 9 }, "WicketCelebration_v4_Bowler" },
    { "Fielder",
      Stays,
      {},
      "IdleReset=IdleMove RunFromIdle=Run Run=RunFromAnyState SideRunFromIdle=SideRun BackRunFromIdle=BackRun Ready "
      "ReadyForField ReadyForSlip ReadyForDirectionalCatch Idle_v1 Idle_v2 Idle_v3 Idle_v4 Idle_v6 Idle_v8 Idle_v9 Idle_v10" },
    { "Fielder", "ReadyForDirectionalCatch", {}, "ReadyIdleFromSideRun" },
    { "Fielder",
      "IdleMove",
      {},
      "PickTurnLeftHand PickTurnRightHand PickBothHandRightDir_Var3 PickBothHandLeftDir_Var3 "
      "PickBothHandRightDirection_Variation2 PickBothHandRightDirection_Variation1 RunDivePickThrowRightDirection "
      "FrontDiveStraight RunCatch CatchKneeRight CatchWaistRight CatchChestRight CatchKneeStraight CatchWaistStraight "
      "CatchChestStraight PickChestRight PickWaistRight PickKneeRight PickChestStraight PickWaistStraight PickKneeStraight "
      "CMiddleCollection RUpperCollection RMiddleCollection RLowerCollection CUpperCollection CLowerCollection "
      "LUpperCollection LMiddleCollection LLowerCollection RDive RCatchB RCatchC CatchA CatchWithJump LDive CatchB CatchC "
      "CUpperCollection_Variant1 CWaistCollection PickTurnThrow RCatchWithJump RUpCollectStep RMidCollectStep "
      "RLowCollectStep RUpJump RMidump RLowJump ROneHandCatch RDivePickThrow RightChestStepCollect RightLowStepCollect "
      "RightMidStepCollect RightUpStepCollect RunToStop AboveHeadCatch RunTurnBackCatch RunTurnBack RunTurnFrontCatch "
      "RunTurnSideCatch SlidePickTurnBackFrontSide SlidePickTurnRightSide kBackRunCatch_v1=BackRunCatch_v1 "
      "kBackRunCatch_v2=BackRunCatch_v2 kBackRunCatch_v3=BackRunCatch_v3" },
    { "Fielder",
      "IdleMove",
      {},
      "RunToStop_Var1 IdleFromRun IdleFromReady IdleFromReadyForField IdleAfterLongWait OneStepMove TwoStepMove BallRubb "
      "LeaveHint Shield Appeal_v3 Appeal_v4 Appeal_v5 Appeal_v6 WicketCelebration_v1 WicketCelebration_v2 "
      "WicketCelebration_v3 WicketCelebration_v4 WicketCelebration_v6 WicketCelebration_v7 WicketCelebration_v8" },
    { "Fielder", "IdleMove", { 0 }, "Throw ThrowInnerCircle ThrowFromBoundary ThrowFromInnerCircle SideThrow" },
    { "Fielder", "IdleMove", { Finished }, "WicketCelebration_v5" },
    { "Keeper",
      Stays,
      {},
      "Idle Stance Ready Run Walk ReadyForDirectionalCatch OneStepMove=AroundStump_OneStep_Move "
      "TwoStepMove=AroundStump_TwoStep_Move IdleMove_v1 IdleMove_v2 IdleMove_v3 IdleMove_v4 IdleMove_v6 IdleMove_v7 "
      "IdleMove_v8 IdleMove_v9 IdleMove_v10" },
    { "Keeper",
      "Idle_On_Collection",
      {},
      "UpperCollectionRight MiddleCollectionRight LowerCollectionRight UpperCollectionCenter MiddleCollectionCenter "
      "MiddleCollectionCenter2 LowerCollectionCenter UpperCollectionLeft MiddleCollectionLeft LowerCollectionLeft "
      "UpperCollectionRightJump MiddleCollectionRightJump LowerCollectionRightJump UpperCollectionLeftJump "
      "MiddleCollectionLeftJump LowerCollectionLeftJump UpperCollectionRightStep MiddleCollectionRightStep "
      "LowerCollectionRightStep UpperCollectionLeftStep MiddleCollectionLeftStep LowerCollectionLeftStep "
      "UpperCollectionRightVariant1 MiddleCollectionRightVariant1 LowerCollectionRightVariant1 UpperCollectionLeftVariant1 "
      "MiddleCollectionLeftVariant1 LowerCollectionLeftVariant1 UpperCollectionRightWide MiddleCollectionRightWide "
      "ChestCollectionRightWide LowerCollectionRightWide LowerCollectionRightSkidWide UpperCollectionLeftWide "
      "MiddleCollectionLeftWide ChestCollectionLeftWide LowerCollectionLeftWide LowerCollectionLeftSkidWide "
      "UpperCollectionAboveHeadRight UpperCollectionAboveHeadLeft LowerCollectionRightJumpVariant1 "
      "LowerCollectionLeftJumpVariant1 KeeperLowDiveKendrel_Right KeeperLowDiveKendrel_Left KeeperLowCatch "
      "KeeperRLowCollect KeeperCMiddleCollection KeeperRMidCollect KeeperROneHandCatch KeeperRJumpUp=KeeperRUpJump "
      "PickStraightGround PickStraightWaist PickStraightKnee PickStraightChest CatchStraightAboveHead CatchStraightHead "
      "PickRightWaist PickRightKnee PickRightChest PickRightGroundOneHand" },
    { "Keeper",
      "Idle_On_Collection",
      {},
      "CollectAroundStump StumpingMiddleCollection StumpingSettle StumpingAppeal AppealAfterStumping Appeal_v1 Appeal_v2 "
      "Appeal_v3 Appeal_v4" },
    { "Keeper",
      "Idle_On_Collection",
      { 4 },
      "Stumping=AroundStump_Stumping StumpingFront StumpingDiagonal StumpingDiagonalStretched StumpingVariation1 "
      "StumpingVariation2 StumpingVariation3 StumpingVariation4 StumpingVariation5" },
    { "Keeper", "Idle_On_Collection", { 2 }, "StumpingUnderArmThrow StumpingUnderArmThrowDiagonal" },
    { "Keeper",
      "Idle",
      {},
      "MoveLeft MoveRight WicketCelebration_v1 WicketCelebration_v2 WicketCelebration_v3 WicketCelebration_v4" },
    { "Keeper", "Idle", { 3 }, "WicketCelebration_v5" },
    { "Umpire",
      "Idle",
      { Finished },
      "NotOut Out Boundary4 Boundary6 FreeHit NoBall NoBall_v2 Bye LegBye WideBall DeadBall RevokeLastSignal "
      "RevokeLastSignalOut CommencementOfLastOver WarningBounceBall ThirdUmpire StrategicTimeout" },
    { "Umpire", Stays, {}, "Idle Idle_v2 Walk Walk_v2" },
    { "Umpire", "Idle", {}, "WaitForRightBatsman WaitForLeftBatsman ObservingWickets" },
    { "Umpire", "Idle_v2", {}, "IdleFromLongWait WalkAndTurn UmpireReaction1 UmpireReaction2" },
};

// Hears what clips tell the actors' controllers.
class EventLog : public Component
{
public:
    void OnAnimationEvent() { heard.push_back(Finished); }
    void OnAnimationEventWithParam(int what) { heard.push_back(what); }
    void PlaySFX(const std::string&) {}

    std::vector<int> heard;

private:
    REFLECTED(EventLog);
};

class ActorsAnimators : public ::testing::Test
{
protected:
    void Begin(const std::string& animator)
    {
        m_Animator.SetController(Resources::Get().Load<AnimatorController>("Cast/Animators/" + animator));
        m_Animator.ResetAllTriggers();
        m_Log.heard.clear();
    }

    std::string Fire(const std::string& trigger)
    {
        m_Animator.SetTrigger(trigger);
        m_Engine.RunFrame(0.02);
        return m_Animator.GetStateName();
    }

    Engine      m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    GameObject& m_Actor    = GameObject::Create("Actor");
    Animator&   m_Animator = m_Actor.Add<Animator>();
    EventLog&   m_Log      = m_Actor.Add<EventLog>();
};
}

REFLECT(EventLog)
{
    METHOD(OnAnimationEvent);
    METHOD(OnAnimationEventWithParam);
    METHOD(PlaySFX);
}

// The match tells actors what to do by triggers, and waits for states and events. One that is missing leaves a ball unfinished,
// and an event too many ends it in the middle of play.
TEST_F(ActorsAnimators, EveryTriggerLeadsToItsStateTellsItsEventsAndComesToRest)
{
    constexpr double LongestClip = 10;
    for (const Promise& promise : Promises)
    {
        std::istringstream words(promise.triggers);
        for (std::string word; words >> word;)
        {
            SCOPED_TRACE(promise.animator + (" " + word));
            const std::size_t equals = word.find('=');
            const std::string state  = word.substr(equals != std::string::npos ? equals + 1 : word.starts_with('_'));
            Begin(promise.animator);
            EXPECT_EQ(Fire("Trigger" + word.substr(0, equals)), state);
            RunSeconds(m_Engine, LongestClip, 10);
            EXPECT_EQ(m_Animator.GetStateName(), promise.endsIn.empty() ? state : promise.endsIn);
            EXPECT_EQ(m_Log.heard, promise.events);
        }
    }
}

TEST_F(ActorsAnimators, ReadyMeansWhatTheMomentNeeds)
{
    Begin("Keeper");
    Fire("TriggerRun");
    EXPECT_EQ(Fire("TriggerReady"), "AroundStump_Ready") << "out of the run he waits for a throw";

    Begin("Batsman");
    Fire("TriggerStanceDefensive");
    EXPECT_EQ(Fire("ReadyToPlayShot"), "Ready");
    EXPECT_TRUE(m_Animator.Play("PlayShot"));
}

// The match times throws by the contact in these clips. The bowler's appeal must come within a second, because the keeper appeals
// after that, and would be credited with the run-out.
TEST_F(ActorsAnimators, AtTheStumpsThingsHappenWhenTheMatchCountsOnThem)
{
    for (const std::string who : { "Bowling", "Keeping" })
    {
        ClipFacts                  facts;
        const std::optional<Bytes> text = Resources::Get().ReadBytes("Clips/" + who + "/CollectAroundStump.facts.json");
        ASSERT_TRUE(text && ReadJson(AsText(*text), facts).empty());
        EXPECT_FLOAT_EQ(facts.contactSeconds, 0.162f) << who;
    }
    Begin("Fielder");
    Fire("TriggerStumpingAppeal");
    RunSeconds(m_Engine, 0.55);
    EXPECT_EQ(m_Log.heard, std::vector{ 7 });
}
