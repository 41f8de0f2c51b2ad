/*
 * Leads one delivery from its setup to the commit. BeginInput gives m_Input a DeliverySetup, and
 * from then on buttons and the computer's repeating call push commands instead of changing the
 * delivery directly. TakeStep checks each delivery step against the lesson and m_Input, and
 * BowlIfReady commits the ball to the recorder once the steps are complete and the players are
 * ready. The side of the wicket, the new ball and length limits can change the current delivery
 * only until the bowler has aimed. OnStep and OnFrame advance m_Input and redraw controls and
 * marker from its state.
 */
#include "match/bowling/BowlerController.h"

#include "core/defines/MatchSettings.h"
#include "core/defines/MatchTerms.h"
#include "core/settings/Settings.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/DeliveryKind.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BouncerLaw.h"
#include "match/bowling/BowlerChoice.h"
#include "match/bowling/PitchCursor.h"
#include "match/bowling/PitchGrid.h"
#include "match/bowling/UIBowlingControl.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchDifficulty.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/UmpireController.h"

// How a delivery is set up: by a person with the controls, or by the computer in the same steps.

namespace
{
// Seconds that each choice of the computer takes, so that the batting player can follow.
constexpr float ComputersFirstStep = 3;
// Also the pace at which a step is tried again after a pause, since the repeating call goes on
// while the game is covered.
constexpr float ComputersNextStep  = 1;

// Compared with the overs bowled with the current ball, not with the overs of the innings, so
// taking the new ball makes it count afresh.
constexpr int OldBallOvers = 40;

// True for the drivers whose steps come from TriggerAIBowlingAnimWithDelay. Local and Remote
// bowlers send their own commands, and a Recorded one gets no input at all.
bool GetPlansItself(Driver bowler)
{
    return bowler == Driver::Computer || bowler == Driver::Scripted;
}

// The difficulty depends on who bats, because GetDifficultyInPlay is told whether the user is
// batting. Without a match the user counts as batting, and without settings the result is EASY.
GameDifficulty GetMatchDifficulty(const GamePlayController& play)
{
    const MatchSettings* settings = play.GetTerms().GetSettings();
    if (!settings)
        return GameDifficulty::EASY;
    const MatchInfo*   match = play.GetMatchInfo();
    const std::string& name  = GetDifficultyInPlay(*settings, !match || match->GetIsUserBatting());
    // The settings hold the difficulty as a name, so a temporary MatchSettings with just that name
    // turns it into the index that the enum is cast from.
    return static_cast<GameDifficulty>(MatchSettings{ .difficulty = name }.getDifficultyIndex());
}

// Kit counts on the device of the person who bowls. For every other driver the factor is 1,
// whatever kit the user of this device owns.
float GetGearFactor(const GamePlayController& play, StoreBundleType item, KitBagItemAttributeType attribute)
{
    return play.GetDrivers().bowler == Driver::Local ? GameDataReader::Instance().GetKitBagItemAttribute(item, attribute) : 1;
}

// None for part-time bowlers, and for teams that aren't made of cards. Every device has the same cards.
std::optional<int> FindCardPoints(const GamePlayController& play, const BowlerStats& bowler)
{
    using enum Defines::MatchType;
    using Defines::PlayerCategory;

    if (!Has(play.GetTerms().kind.matchType, RANKED_ULTIMATE_TEAM | RANKED_PREMIER_LEAGUE | RANKED_PRO_TEAM))
        return {};
    const RankedPlayerDatum* card = RankedDataUpdater::Instance().GetPlayerFromDatabase(bowler.ID);
    // A player without a card in the database counts as no bowler here, so the null check must
    // come before the category is read.
    const bool               isBowler =
        card && (card->PlayerCategory == PlayerCategory::kBowler || card->PlayerCategory == PlayerCategory::kAllRounder);
    return isBowler ? std::optional(card->PlayerPoints) : std::nullopt;
}

// Online, no balls over everybody's head and none that never bounce, except for the delivery that a buff brings.
void LimitToOnlineLengths(AimingArea& area, bool isRemote)
{
    constexpr float Shortest = 2.2f, Fullest = 6.7f;
    // For a remote bowler the minimum becomes 2.2 whatever it was: 3.0 turns into 2.2, and
    // TakeStep clamps his ball to that wider area. Otherwise a stricter minimum survives: 3.0
    // stays 3.0, while 1.5 rises to 2.2.
    area.min.y = isRemote ? Shortest : std::max(area.min.y, Shortest);
    area.max.y = Fullest;
}

// Falls back to a right-hander while there is no batsman controller, so that planning and the
// controls still get a valid hand.
Defines::BatsmanHand FindStrikersHand()
{
    const BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController();
    return batsmen ? batsmen->GetBatsmanOnStrikeHandType() : Defines::BatsmanHand::kRightHand;
}

// Both the bowler's and the batsman's controls use this look. Without a match, or when it isn't
// played in whites, the default look is returned.
BallLook GetBallLook(const GamePlayController& play)
{
    const MatchInfo* match = play.GetMatchInfo();
    if (!match || !match->laws.GetIsInWhites())
        return {};
    const MatchSettings* settings   = play.GetTerms().GetSettings();
    const bool           isFloodlit = settings && settings->stadiumMode != 0;
    const int            life       = match->laws.oversForNewBall;
    // The share of the ball's life that is used up: 40 overs with a new ball due after 80 give
    // 0.5. A life of 0 means no wear and avoids a division by zero. The cap at 1 below matters
    // when the old ball is kept on after the new one is due.
    const float          wear = life > 0 ? static_cast<float>(match->getOversWithCurrentBall()) / static_cast<float>(life) : 0;
    return { isFloodlit ? BallLook::Leather::Pink : BallLook::Leather::Red, std::min(wear, 1.0f) };
}
}

// Gathers what m_Input needs for one ball. The order of the limits on the area matters: first the
// bowler's ability, then the online lengths, then m_LengthLimit.
DeliverySetup BowlerController::MakeDeliverySetup(const BowlerStats& bowler) const
{
    const GamePlayController& play    = *GamePlayController::Instance();
    const MatchInfo*          match   = play.GetMatchInfo();
    const BatsmanStats*       striker = match ? match->GetStriker() : nullptr;
    const Drivers             drivers = play.GetDrivers();
    // Alone means that a person bowls on this device and no other device bats. Within a match the
    // band on the speed bar also needs IsGreenBarAvailable; without a match it doesn't.
    const bool                isAlone = drivers.bowler == Driver::Local && drivers.striker != Driver::Remote;

    DeliverySetup setup{ .isLeftArm    = GetIsLeftArm(m_BowlerArmAndSide),
                         .hasCamera    = drivers.bowler == Driver::Local,
                         .driftRadians = MakeRoleStream(GetRandomiser(), 2).Float(-Pi, Pi) };
    // With partners, only one device plans for the computer, but all must know its deliveries.
    const bool    isOwned     = bowler.ID_CoopML != BowlerStats().ID_CoopML;
    const bool    isComputers = GetPlansItself(drivers.bowler) || (drivers.bowler == Driver::Remote && !isOwned);
    const auto    movement    = bowler.GetIsSpinner() ? KitBagItemAttributeType::Spin : KitBagItemAttributeType::Swing;
    // The computer's bowlers get their ability from the statistics alone; gear and card points
    // count for the others only.
    setup.ability             = isComputers ? GetComputersAbility(bowler)
                                            : GetBowlerAbility(bowler, GetGearFactor(play, StoreBundleType::Balls, movement),
                                                               FindCardPoints(play, bowler));
    if (match && match->laws.isOnline)
        LimitToOnlineLengths(setup.ability.area, drivers.bowler == Driver::Remote);
    // Comes last so that a length set through LimitLength replaces both ends of the area, the
    // online ones included.
    if (m_LengthLimit)
    {
        setup.ability.area.min.y = m_LengthLimit->x;
        setup.ability.area.max.y = m_LengthLimit->y;
    }
    // With a better batsman, the batting player sees the length more exactly.
    if (striker && drivers.striker == Driver::Local && GetPlansItself(drivers.bowler))
        setup.ability.markerScale = GetMarkerScale(static_cast<int>(striker->battingTechnique));

    setup.speedBar = { .skill           = bowler.bowlingSkill,
                       .strikerTiming   = striker ? static_cast<int>(striker->battingTiming) : 0,
                       .difficultyIndex = static_cast<int>(GetMatchDifficulty(play)),
                       .isNets          = !match,
                       .isHardTest      = match && match->laws.isTest && GetMatchDifficulty(play) >= GameDifficulty::HARD,
                       .hasBand         = isAlone && (!match || IsGreenBarAvailable),
                       .barsNoBall      = m_Lesson.has_value(),
                       .shoes = GetGearFactor(play, StoreBundleType::Shoes, KitBagItemAttributeType::NoBallChancesReduction),
                       .randomiser = GetRandomiser() };
    return setup;
}

// Starts the input for a new ball. It does nothing once the ball is bowled, or for a recorded
// bowler, whose delivery needs no steps.
void BowlerController::BeginInput()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerStats*        bowler = GetCurrentBowlerStat();
    if (!play || !bowler || m_Bowled || play->GetDrivers().bowler == Driver::Recorded)
        return;
    const Drivers drivers = play->GetDrivers();
    m_Input.Begin(MakeDeliverySetup(*bowler));
    // Must follow Begin: GetFairPlace works with the ability that m_Input holds, which would
    // otherwise still be that of the ball before.
    m_Input.OfferPlace(GetFairPlace(PitchMarker::StartPlace));
    // If either side is remote, the flag stays as it is and BowlIfReady holds the ball back until
    // OnPlayersReady.
    if (drivers.bowler != Driver::Remote && drivers.striker != Driver::Remote)
        m_ArePlayersReady = true;

    // Cancelled first, so that a second start doesn't leave two repeating calls that push steps
    // side by side.
    CancelCalls(&BowlerController::TriggerAIBowlingAnimWithDelay);
    // In a match against the computer the person batting taps before each ball. Until then no
    // repeating call is started; Continue does that later.
    m_WaitsForTap = drivers.bowler == Driver::Computer && drivers.striker == Driver::Local && play->GetMatchInfo();
    if (GetPlansItself(drivers.bowler) && !m_WaitsForTap)
        CallRepeatedly(&BowlerController::TriggerAIBowlingAnimWithDelay, play->GetMatchInfo() ? ComputersFirstStep : 0,
                       ComputersNextStep);
}

// Undoes what BeginInput started, including the readiness, so a cancelled ball can't be committed
// by a late OnPlayersReady alone.
void BowlerController::StopInput()
{
    CancelCalls(&BowlerController::TriggerAIBowlingAnimWithDelay);
    m_Input.Stop();
    m_ArePlayersReady = false;
    m_WaitsForTap     = false;
}

void BowlerController::OnBowlerCamAnimationFinishedCallback(BowlerDeliveryState currentbowlerDeliveryState)
{
    // An animation that ends after the input has moved on to another state is ignored; its arrival
    // would otherwise count for the wrong step.
    if (m_Input.GetState() == currentbowlerDeliveryState)
        m_Input.OnCameraArrived();
}

// A delivery button passes its type as an index from 0; a negative index confirms any other step.
// The two must match the current step: index 3 while aiming does nothing, and neither does -1
// while the type is being chosen.
void BowlerController::OnButtonClick(int index)
{
    GamePlayController* play       = GamePlayController::Instance();
    DeliveryCommand     step       = m_Input.GetStep();
    const bool          isDelivery = index >= 0;
    if (!play || isDelivery != (step.step == BowlerDeliveryState::kSelectDeliveryType))
        return;
    if (isDelivery)
        step.type = static_cast<BowlingDeliveryType>(index);
    // Pushed as a command rather than applied here, so a tap passes the same checks in TakeStep as
    // the steps of the computer or of another device.
    play->GetCommands().Push(step);
}

void BowlerController::OnChangeBowlerSideButtonClick(ButtonTag buttonTag)
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || buttonTag == ButtonTag::kNone)
        return;
    // Over the wicket means that the stumps are on the side of the bowling arm: a right-arm bowler runs in on their left.
    const bool goesOver = buttonTag == ButtonTag::kChangeManually
                              ? !GetIsOverTheWicket(m_BowlerArmAndSide)
                              : (buttonTag == ButtonTag::kMoveLeft) != GetIsLeftArm(m_BowlerArmAndSide);
    // For the left button a right-arm bowler gives true != false, so he goes over the wicket; a
    // left-arm bowler gives true != true and goes round it. The manual button swaps the present
    // side.
    play->GetCommands().Push(BowlingSideCommand{ goesOver ? BowlingSide::kOverTheWicket : BowlingSide::kRoundTheWicket });
}

// Returns false if the step is refused, and then nothing has followed from it: no umpire moves and
// no edge is counted.
bool BowlerController::TakeStep(const DeliveryCommand& asked)
{
    DeliveryCommand step = asked;
    // If the message about the other player's buff was lost, this ball may be out of reach. It must still be bowled, so it
    // lands as near as allowed.
    if (GamePlayController::Instance()->GetDrivers().bowler == Driver::Remote)
        step.pitchPoint = glm::clamp(step.pitchPoint, m_Input.GetAbility().area.min, m_Input.GetAbility().area.max);
    // The lesson is asked first, so a step that it forbids doesn't reach m_Input and the pupil can
    // try again.
    if ((m_Lesson && m_Lesson->allows && !m_Lesson->allows(step)) || !m_Input.Accept(step))
        return false;
    UmpireController* umpires = GamePlayController::Instance()->GetUmpireController();
    if (step.step == BowlerDeliveryState::kAdjustPitchPointer && umpires)
        umpires->OnTransitionToStanceAnimation();
    if (step.step == BowlerDeliveryState::kSelectDeliveryType)
    {
        CountCompulsoryEdge(step.type);
        MatchEvents::Get().onDeliveryChosen.Call();
    }
    // Tried after every accepted step; it does nothing until m_Input has reached kStartBowling.
    BowlIfReady();
    return true;
}

// Counts on the bowling player's device only, and only in a match. It is called after the type was
// accepted, so a refused choice doesn't add to the over.
void BowlerController::CountCompulsoryEdge(BowlingDeliveryType type)
{
    const GamePlayController& play    = *GamePlayController::Instance();
    const BatsmanController*  batsmen = play.GetBatsmanController();
    if (MatchInfo* match = play.GetMatchInfo();
        match && batsmen && play.GetDrivers().bowler == Driver::Local && batsmen->isCompulsoryEdge(type))
        ++match->GetInnings().compulEdgesThisOver;
}

bool BowlerController::ChangeSide(const BowlingSideCommand& command)
{
    BowlerStats* bowler   = FindBowler();
    const bool   isASide  = command.side == BowlingSide::kOverTheWicket || command.side == BowlingSide::kRoundTheWicket;
    // Once the ball is aimed the side is fixed, because the place was chosen for the old release
    // point.
    const bool   isInTime = m_Input.GetIsBegun() && !m_Input.GetHasAimed();
    if (!bowler || !isASide || !isInTime || command.side == bowler->bowlingSide)
        return false;

    bowler->bowlingSide = command.side;
    // Must come before OfferPlace: GetFairPlace reads the arm, side and release point through
    // GetSituation. The non-striker and the umpires are placed afterwards, as they stand according
    // to the side.
    SetBowlingSide(GetArmAndSide(*bowler));
    m_Input.OfferPlace(GetFairPlace(PitchMarker::StartPlace));
    const GamePlayController& play = *GamePlayController::Instance();
    if (BatsmanController* batsmen = play.GetBatsmanController())
        batsmen->SetNonStrikerBatsmanPosition();
    if (UmpireController* umpires = play.GetUmpireController())
        umpires->SetBothUmpirePosition();
    return true;
}

bool BowlerController::takeNewBall(const NewBallCommand&)
{
    MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    // The command is checked again here, since by the time it arrives the ball may be aimed
    // already, or the new ball may have been taken.
    if (!match || !GetIsNewBallDue(*match) || !m_Input.GetIsBegun() || m_Input.GetHasAimed())
        return false;
    match->setNewBallTaken();
    MatchEvents::Get().onNewBallTaken.Call();
    return true;
}

bool BowlerController::Continue(const ContinueCommand&)
{
    // The exchange clears the flag in the same step, so a second tap returns false instead of
    // starting another repeating call. The first step then comes without the usual three seconds.
    if (!std::exchange(m_WaitsForTap, false))
        return false;
    CallRepeatedly(&BowlerController::TriggerAIBowlingAnimWithDelay, 0, ComputersNextStep);
    return true;
}

void BowlerController::OnPlayersReady()
{
    m_ArePlayersReady = true;
    BowlIfReady();
}

// Called both when a step is accepted and when the players become ready, in whichever order these
// happen; the later one commits the ball. The check of m_Bowled keeps it from being committed
// twice.
void BowlerController::BowlIfReady()
{
    if (!m_ArePlayersReady || m_Input.GetState() != BowlerDeliveryState::kStartBowling || m_Bowled)
        return;
    PlannedBall ball = m_Input.GetBall();
    // Changes the local copy, so the ball that is bowled can differ from the one the pupil set up
    // in m_Input.
    if (m_Lesson && m_Lesson->hitsStumps)
        AimAtOffStump(ball, GetSituation(), GameDataReader::Instance());
    GamePlayController::Instance()->GetRecorder().Commit(
        BowledBall{ ball, m_BowlerArmAndSide, m_Input.GetSpeedLine().GetIsPerfect(), timeScaleAtBallRelease });
}

void BowlerController::OnStep()
{
    // A restart or a declaration cancels the ball before it is bowled.
    if (const GamePlayController* play = GamePlayController::Instance();
        play && play->GetIsBallDead() && m_Input.GetIsBegun() && !m_Bowled)
        StopInput();
    // A lesson is stepped in OnFrame instead, by unscaled time, so that it goes on while the
    // game's time is slowed or stopped. Stepping in both places would make the input run too fast.
    if (!m_Lesson)
        StepInput(Clock::Get().GetStepSeconds());
}

void BowlerController::OnFrame()
{
    if (m_Lesson)
        StepInput(Clock::Get().GetUnscaledFrameSeconds());
    if (!GamePlayController::Instance())
        return;
    ShowControls();
    ShowMarker();
}

// Steering only changes what is shown. The value counts when the command that ends the step brings it.
void BowlerController::StepInput(float seconds)
{
    constexpr float LessonSpeedup = 6;  // in lessons a short swipe must have a visible effect

    // Only the steering is sped up: a frame of 0.02 seconds steers like 0.12, while m_Input.Step
    // below still gets the 0.02.
    const bool isTaught = m_Lesson && m_Input.GetState() == BowlerDeliveryState::kAdjustSwingOrSpin;
    if (UIBowlingControl* controls = m_BowlingControls.Get(); controls && controls->GetIsSteering())
        m_Input.Steer(controls->GetSteering(seconds), isTaught ? seconds * LessonSpeedup : seconds);
    m_Input.Step(seconds);
}

void BowlerController::ShowControls()
{
    UIBowlingControl* controls = m_BowlingControls.Get();
    if (!controls)
        return;
    GamePlayController& play    = *GamePlayController::Instance();
    const Drivers       drivers = play.GetDrivers();
    const MatchInfo*    match   = play.GetMatchInfo();
    // A pause hides the controls except in a lesson, where the pupil must still be able to use
    // them.
    const bool          isCovered =
        play.GetVisibility().GetIsHidden(Sight::Controls | Sight::Bowler) || (play.GetIsGamePaused() && !m_Lesson);
    if (!m_Input.GetIsBegun() || m_IsBallReleased || isCovered)
        return controls->Hide();
    const Defines::BatsmanHand striker = FindStrikersHand();
    if (drivers.bowler == Driver::Local)
        return controls->ShowToBowler(m_Input, { .armAndSide   = m_BowlerArmAndSide,
                                                 .striker      = striker,
                                                 .isSpinner    = !IsFastBowler(),
                                                 .isNewBallDue = match && GetIsNewBallDue(*match),
                                                 .isInNets     = !play.GetMode().GetFeatures().hasBook,
                                                 .ball         = GetBallLook(play) });
    if (m_WaitsForTap)
        return controls->ShowTapToContinue();
    // From here on nobody bowls on this device, and with a computer batting there is nobody to
    // show the movement to either.
    if (drivers.striker == Driver::Computer)
        return controls->Hide();

    const bool showsType   = Settings::GetIsOn(Settings::Switch::BallType);
    const bool showsAlways = drivers.bowler == Driver::Remote || (match && match->laws.isTest);
    // The name tells the batting player most, so within a match it needs the EASY difficulty
    // besides the setting. Otherwise the title is just "Movement".
    const bool showsName   = showsType && (!match || GetMatchDifficulty(play) == GameDifficulty::EASY);
    const auto type        = GetDeliveryForStriker(m_Input.GetDeliveryType(), GetIsLeftArm(m_BowlerArmAndSide), striker);
    controls->ShowToBatsman(m_Input, { .showsMovement = showsType || showsAlways,
                                       .title         = showsName ? GetDeliveryKind(type).name : "Movement",
                                       .ball          = GetBallLook(play) });
}

void BowlerController::ShowMarker()
{
    PitchCursor* cursor = m_PitchCursor.Get();
    if (!cursor)
        return;
    GamePlayController& play = *GamePlayController::Instance();
    const bool isAiming      = play.GetDrivers().bowler == Driver::Local && m_Input.GetState() != BowlerDeliveryState::kNone;
    // Online both players see the same, whatever their settings.
    const bool isOnline = play.GetMatchInfo() && play.GetMatchInfo()->laws.isOnline;
    const bool isWanted = isOnline || Settings::GetIsOn(Settings::Switch::PitchCursor);
    // The bowler on this device sees the marker during his whole input. Others see it only after
    // the leap, and offline only if the setting is on.
    const bool isDue    = isAiming || (m_HasLeapt && m_Input.GetIsBegun() && isWanted);
    if (isDue && !m_IsBallReleased && !play.GetVisibility().GetIsHidden(Sight::PitchCursor))
        cursor->Show(m_Input.GetMarker().GetPlace(), m_Input.GetMarker().GetScale(), m_Input.GetHasAimed());
    else
        cursor->Hide();
}

int BowlerController::GetBowlerGridIndex() const
{
    // After the ball is bowled the committed point counts, since the marker may differ from it,
    // for example when a lesson aims at the stumps.
    return PitchGrid.GetCell(m_Bowled ? m_Bowled->ball.pitchPoint : m_Input.GetMarker().GetPlace());
}

// The limit is kept for the setups of later balls. The current one follows it only while it isn't
// aimed, so a chosen place doesn't move.
void BowlerController::LimitLength(float from, float to)
{
    m_LengthLimit = { from, to };
    if (m_Input.GetIsBegun() && !m_Input.GetHasAimed())
        m_Input.LimitLength(from, to);
}

void BowlerController::SetPitchPointer(int cell)
{
    // The centre of a cell can lie outside the allowed area. With a shortest length of 2.2, a
    // centre at 1.5 puts the marker at 2.2.
    if (!m_Input.GetHasAimed())
        m_Input.PlaceMarker(
            glm::clamp(PitchGrid.GetCenter(cell), m_Input.GetAbility().area.min, m_Input.GetAbility().area.max));
}

BowlingSituation BowlerController::GetSituation() const
{
    return { .ability      = m_Input.GetAbility(),
             .type         = GetBowlerType(),
             .isLeftArm    = GetIsLeftArm(m_BowlerArmAndSide),
             .attribute    = GetBowlerAttribute(),
             .releasePoint = GetReleasePoint(),
             .striker      = FindStrikersHand() };
}

Vector2 BowlerController::GetFairPlace(Vector2 usual) const
{
    // The leading colons are needed: the member of the same name would otherwise hide the free
    // function.
    return ::GetFairPlace(usual, GetSituation(), GameDataReader::Instance());
}

// A scripted ball goes out unchanged. If the mode has none, the ball is planned like any other of
// the computer's.
PlannedBall BowlerController::PlanNextBall() const
{
    const GamePlayController& play = *GamePlayController::Instance();
    if (const auto scripted = play.GetDrivers().bowler == Driver::Scripted ? play.GetMode().GetScriptedBall() : std::nullopt)
        return *scripted;

    BowlingSituation situation = GetSituation();
    if (const MatchInfo* match = play.GetMatchInfo())
    {
        const InningsData& innings = match->GetInnings();
        situation.isBallOld        = match->laws.isTest && match->getOversWithCurrentBall() >= OldBallOvers;
        situation.isTest           = match->laws.isTest;
        // False as soon as the over's count reaches the maximum: with two allowed, the third is no
        // longer planned.
        situation.hasBouncer       = innings.bounceBallCount < GetMaxBouncers(match->laws);
        // On EASY and for a free hit the field isn't passed on, so the length is planned without
        // regard to it.
        if (GetMatchDifficulty(play) != GameDifficulty::EASY && !match->isFreehit)
            situation.fieldLength =
                GameDataReader::Instance().getLenghtOfField(innings.iFieldingMode, innings.iFieldingType, situation.type);
    }
    const auto plan = std::ranges::find(m_Plans, situation.type, &BowlingPlan::type);
    // A bowler type without an entry in m_Plans gets a default plan, so the end iterator is never
    // dereferenced.
    return PlanBall(plan == m_Plans.end() ? BowlingPlan() : *plan, situation, GameDataReader::Instance(), GetRandomiser());
}

void BowlerController::TriggerAIBowlingAnimWithDelay()
{
    GamePlayController&       play  = *GamePlayController::Instance();
    const BowlerDeliveryState state = m_Input.GetState();
    // Relies on the order of the states: kStartBowling and those after it need no more steps, so
    // the repeating call ends itself.
    if (state >= BowlerDeliveryState::kStartBowling)
        return CancelCalls(&BowlerController::TriggerAIBowlingAnimWithDelay);
    // The computer waits during a pause, the field screen and cut scenes.
    if (play.GetIsGamePaused() || play.GetVisibility().GetIsHidden(Sight::Controls | Sight::Bowler))
        return;
    // Planned once the pointer is due; the later steps reuse m_PlannedBall, so type, movement and
    // speed belong to the same plan as the place.
    if (state == BowlerDeliveryState::kAdjustPitchPointer)
        m_PlannedBall = PlanNextBall();
    const auto [pitchPoint, type, movement, speedBar] = m_PlannedBall;
    // Each command carries the whole plan, but the state tells which step it is meant for.
    play.GetCommands().Push(DeliveryCommand{ state, pitchPoint, type, movement, speedBar }, play.GetDrivers().bowler);
}
