#include "match/fielding/PresetFieldingArrangement.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/FieldGaps.h"
#include "data/tables/GameDataReader.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BouncerLaw.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/PlayerLook.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldChoice.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/ReplayData.h"

REFLECT(PresetFieldingArrangement)
{
    Base<Component>();
}

namespace
{
MatchInfo* GetFieldedMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

PowerPlay GetPhase(const MatchInfo& match)
{
    if (match.laws.isTest)
        return PowerPlay::None;
    return match.GetIsSuperOver() ? PowerPlay::Last : GetPowerPlay(match.laws.overs, match.GetInnings().TeamBallsFaced);
}

Defines::BowlerType GetBowlersType(const MatchInfo& match)
{
    return match.GetCurrentBowler() ? match.GetCurrentBowler()->type : Defines::BowlerType::kFast;
}

bool GetIsSpinOn(const MatchInfo* match)
{
    return match && match->GetCurrentBowler() && match->GetCurrentBowler()->GetIsSpinner();
}

// Fielders close to the bat have helmets, and every other one of the rest a cap. The legend never wears one.
Headgear GetHeadgear(std::size_t number, const FielderController& fielder, FielderType place)
{
    if (GetIsHelmetFielder(place))
        return Headgear::Helmet;
    return number % 2 == 1 && fielder.GetFielderStats().ID != Defines::elvaneeID ? Headgear::Cap : Headgear::None;
}

// The device keeps the last manual field for each kind of match, and for each tournament. It is used when an innings has a
// manual field but no places for it.
std::string GetPlaceKey(const MatchInfo& match, std::size_t fielder)
{
    return (match.laws.isTest ? "PlayerPosTestMatch_" : "PlayerPos_") +
           GamePlayController::Instance()->GetTerms().kind.GetSaveSlot() + std::to_string(fielder);
}

void StoreManualField(const MatchInfo& match, const FieldOfNine& places)
{
    for (std::size_t i = 0; i < places.size(); ++i)
        Preferences::Get().SetInt(GetPlaceKey(match, i), static_cast<int>(places[i]));
}

std::optional<FieldOfNine> FindManualField(const MatchInfo& match)
{
    FieldOfNine places = match.GetInnings().fieldPlaces;
    if (GetAreNinePlaces(places))
        return places;
    for (std::size_t i = 0; i < places.size(); ++i)
        places[i] = FielderType{ Preferences::Get().GetInt(GetPlaceKey(match, i), -1) };
    return GetAreNinePlaces(places) ? std::optional(places) : std::nullopt;
}
}

void PresetFieldingArrangement::OnStart()
{
    GamePlayController& play = *GamePlayController::Instance();
    (void)m_FieldingArrangementData.Load(play.GetTerms().GetIsTest());
    m_Field = m_FieldingArrangementData.GetPreset(PresetFieldingMode::kFieldingAttacking, 0).value_or(m_Field);
    play.GetCommands().SetHandler(this, &PresetFieldingArrangement::OnFieldCommand);
    MatchEvents& events = MatchEvents::Get();
    events.onBallScored.Add(this, &PresetFieldingArrangement::OnBallScored);
    events.onActorsPlaced.Add(*this, [this] { m_IsBallArmed = false; });
    events.onBallArmed.Add(*this, [this] { m_IsBallArmed = true; });
    events.onRunUp.Add(*this, [this] { m_IsBallArmed = m_IsFirstBall = false; });
    LoadGameMode();
    PlaceFielders();
}

// If a manual field is damaged, its preset is used; if the preset doesn't exist, the field stays as it is.
void PresetFieldingArrangement::LoadGameMode()
{
    const MatchInfo* match = GetFieldedMatch();
    if (!match)
        return;
    const InningsData& innings = match->GetInnings();
    const auto         preset  = m_FieldingArrangementData.GetPreset(innings.iFieldingMode, innings.iFieldingType);
    m_Field                    = preset && GetIsValid(*preset) ? *preset : m_Field;
    if (innings.iFieldingCategary != static_cast<int>(FieldingMode::kManualFielding))
        return;
    if (const std::optional<FieldOfNine> places = FindManualField(*match))
    {
        m_Field.category = FieldingMode::kManualFielding;
        m_Field.places   = *places;
    }
}

void PresetFieldingArrangement::SetField(const FieldSetting& field)
{
    m_Field = field;
    if (MatchInfo* match = GetFieldedMatch())
    {
        InningsData& innings      = match->GetInnings();
        innings.iFieldingMode     = field.mode;
        innings.iFieldingType     = field.type;
        innings.iFieldingCategary = static_cast<int>(field.category);
        innings.fieldPlaces       = field.places;
    }
    PlaceFielders();
}

void PresetFieldingArrangement::SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode)
{
    if (const std::optional<FieldSetting> field = m_FieldingArrangementData.GetPreset(fieldingMode, fieldingType))
        SetField(*field);
}

// The innings already has its opening field: a chase begins under the same kind of field as the first innings. Only a player who
// bowls second, in a match of more than two overs, always gets this one.
void PresetFieldingArrangement::SetDefaultFielding()
{
    constexpr int ShortMatchOvers = 2, ThirdType = 2;

    m_ScoringShots   = 0;
    MatchInfo* match = GetFieldedMatch();
    if (match && !match->GetIsUserBatting() && match->laws.overs > ShortMatchOvers && !match->isSuperOverInProgress)
        SetFieldingArrangementOnGroundAndUi(ThirdType, PresetFieldingMode::kFieldingAttacking);
}

void PresetFieldingArrangement::SetFieldingBasedOnBatsmanHand()
{
    LoadGameMode();
    GamePlayController* play  = GamePlayController::Instance();
    MatchInfo*          match = GetFieldedMatch();
    if (match && play->GetDrivers().field == Driver::Computer)
        MakeComputersChanges(*match);
    PlaceFielders();
}

void PresetFieldingArrangement::PlaceFielders()
{
    const GamePlayController* play    = GamePlayController::Instance();
    const FieldingManager*    manager = play ? play->GetFieldingManager() : nullptr;
    if (!manager || !GetIsValid(m_Field))
        return;

    const Defines::BatsmanHand            hand     = GetSituation().striker;
    const std::vector<FielderController*> fielders = manager->GetFielders();
    std::vector<PlacedFielder>            placed;
    for (std::size_t i = 0; i < std::min(fielders.size(), m_Field.places.size()); ++i)
    {
        const FielderType type  = m_Field.places[i];
        const Vector3     place = m_FieldingArrangementData.GetPlace(type, hand, GetIsSpinOn(play->GetMatchInfo()));
        fielders[i]->SetInitialParameters(place, type);
        PutOn(fielders[i]->GetGameObject(), GetHeadgear(i, *fielders[i], type));
        placed.push_back({ place, type });
    }
    if (const Ball* ball = play->GetBallController())
        GameDataReader::Instance().UpdateOpenAngleListForPlayingShots(ball->GetStrikerPosition(), hand, placed);
}

FieldEditor::Situation PresetFieldingArrangement::GetSituation() const
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = GetFieldedMatch();
    const Ball*               ball  = play ? play->GetBallController() : nullptr;
    return { .phase   = match ? GetPhase(*match) : PowerPlay::Last,
             .isTest  = match && match->laws.isTest,
             .striker = ball ? ball->GetStrikerHand() : Defines::BatsmanHand::kRightHand };
}

FieldAccess PresetFieldingArrangement::GetAccess() const
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    const MatchInfo*          match  = GetFieldedMatch();
    if (!bowler || !m_IsBallArmed || play->GetDrivers().field == Driver::Computer || play->GetIsReplay())
        return FieldAccess::Closed;
    if (play->GetDrivers().field == Driver::Remote)
        return match && !match->GetIsUserBatting() ? FieldAccess::NotHisField : FieldAccess::Closed;
    if (match && match->isFreehit && match->iScoreInLastBall % 2 == 0)
        return FieldAccess::FreeHit;
    if (bowler->GetDeliveryState() > BowlerDeliveryState::kAdjustSwingOrSpin)
        return FieldAccess::Closed;
    return isOutOfTime ? FieldAccess::OutOfTime : FieldAccess::Granted;
}

// A manual field may have as many fielders outside the circle as the preset from which it was made.
bool PresetFieldingArrangement::GetIsLawful(const FieldSetting& field) const
{
    const std::optional<FieldSetting> preset = m_FieldingArrangementData.GetPreset(field.mode, field.type);
    if (!GetIsValid(field) || !preset)
        return false;
    if (!field.GetIsManual())
        return field == *preset;
    const FieldEditor before(m_FieldingArrangementData, *preset, GetSituation());
    return FieldEditor(m_FieldingArrangementData, field, GetSituation())
        .GetIsLawful(std::max(before.GetOutsideCircle(), before.GetMostOutsideCircle()));
}

// The time for changes limits when the field can be opened. A player who has it open may finish.
bool PresetFieldingArrangement::OnFieldCommand(const FieldCommand& command)
{
    const FieldAccess access = GetAccess();
    if ((access != FieldAccess::Granted && access != FieldAccess::OutOfTime) || !GetIsLawful(command.field))
        return false;
    SetField(command.field);
    if (const MatchInfo* match = GetFieldedMatch())
    {
        if (m_Field.GetIsManual() && GamePlayController::Instance()->GetDrivers().field == Driver::Local)
            StoreManualField(*match, m_Field.places);
        GamePlayController::Instance()->GetFlow().Save();
    }
    MatchEvents::Get().onFieldChanged.Call({ .field = m_Field });
    return true;
}

void PresetFieldingArrangement::OnBallScored(const BallScored& ball)
{
    GamePlayController& play = *GamePlayController::Instance();
    if (isInningsCompleted(ball.match) || play.GetDrivers().field != Driver::Computer)
        return;
    const BallOutcome& outcome = ball.outcome;
    const bool isLastBouncer = outcome.isBouncer && ball.match.GetInnings().bounceBallCount == GetMaxBouncers(ball.match.laws);
    const bool isAroundFreeHit = std::exchange(m_IsFreeHit, ball.match.isFreehit) || ball.match.isFreehit;
    const bool isBeaten        = !ball.isSimulated && !isAroundFreeHit &&
                          GetIsFieldBeaten(m_ScoringShots, outcome.runs, outcome.isBoundary || outcome.isWideBall);
    play.hasFieldChanged = play.hasFieldChanged || isBeaten;
    if (isBeaten || isLastBouncer || ball.isOverComplete)
        GetFieldedMatch()->GetInnings().isFieldChangeDue = true;
}

void PresetFieldingArrangement::MakeComputersChanges(MatchInfo& match)
{
    m_IsFreeHit = match.isFreehit;
    if (m_IsFreeHit)
        return;
    const FieldSetting before = m_Field;
    if (match.laws.isTest)
        SetFieldByConfidence(match);
    if (std::exchange(match.GetInnings().isFieldChangeDue, false) &&
        match.GetInnings().TeamBallsFaced + match.GetInnings().TotalRuns > 0)
        changeFieldBasedOnRunrate(match);
    if (BatsmanStats* striker = match.GetStriker(); striker && match.laws.isTest)
    {
        striker->FiedlingMode = static_cast<int>(m_Field.mode);
        striker->FieldingType = m_Field.type;
    }
    if (m_Field == before)
        return;
    GamePlayController::Instance()->GetFlow().Save();
    MatchEvents::Get().onFieldChanged.Call(
        { .field = m_Field, .isAnnounced = match.GetInnings().TeamBallsFaced > 1 && !m_IsFirstBall });
}

void PresetFieldingArrangement::SetFieldByConfidence(MatchInfo& match)
{
    constexpr int BouncerLength = 7;

    const BatsmanController* batsmen = GamePlayController::Instance()->GetBatsmanController();
    const BatsmanStats*      striker = match.GetStriker();
    if (!batsmen || !striker)
        return;
    const BatsmansField last{ static_cast<PresetFieldingMode>(striker->FiedlingMode), striker->FieldingType };
    const BatsmansField wanted = ChooseTestField(batsmen->getBatsmanConfidence(match.GetOnStrikeIndex(), false),
                                                 striker->FiedlingMode < 0 ? std::nullopt : std::optional(last));
    if (wanted == BatsmansField{ m_Field.mode, m_Field.type })
        return;
    SetFieldingArrangementOnGroundAndUi(wanted.type, wanted.mode);
    // A spinner has no use for a field that is set for bouncers.
    if (GetIsSpinOn(&match) &&
        GameDataReader::Instance().getLenghtOfField(wanted.mode, wanted.type, Defines::BowlerType::kFast) == BouncerLength)
        match.GetInnings().isFieldChangeDue = true;
}

void PresetFieldingArrangement::changeFieldBasedOnRunrate(const MatchInfo& match)
{
    const GamePlayController& play     = *GamePlayController::Instance();
    const int                 overs    = match.isSuperOverInProgress ? 1 : match.laws.overs;
    const bool                isLegend = play.GetTerms().GetIsMode(Defines::GameMode::LEGEND_MODE);  // always attacked
    const auto                mode     = isLegend            ? PresetFieldingMode::kFieldingAttacking
                                         : match.laws.isTest ? m_Field.mode
                                                             : ChooseFieldingMode(overs, GetPhase(match), match.getRunRateCurrentInnings());
    const int type = GameDataReader::Instance().getFieldInOtherLength(mode, m_Field.type, match.GetInnings().bounceBallCount,
                                                                      match.getInnningsPercentage(), GetBowlersType(match),
                                                                      play.GetRecorder().GetValues().bowler);
    SetFieldingArrangementOnGroundAndUi(type, mode);
}
