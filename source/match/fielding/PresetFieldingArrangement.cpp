#include "match/fielding/PresetFieldingArrangement.h"

#include "data/tables/FieldGaps.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/PlayerLook.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldChoice.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

REFLECT(PresetFieldingArrangement)
{
    Base<Component>();
    METHOD(OnClickLeftOfFieldingMode);
    METHOD(OnClickRightOfFieldingMode);
    METHOD(OnClickLeftOfFieldingType);
    METHOD(OnClickRightOfFieldingType);
}

namespace
{
using enum PresetFieldingMode;

MatchInfo* GetMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

PowerPlay GetPart(const MatchInfo& match)
{
    if (match.laws.isTest)
        return PowerPlay::None;
    return match.laws.isSuperOver ? PowerPlay::Last : GetPowerPlay(match.laws.overs, match.GetInnings().TeamBallsFaced);
}

bool GetIsLegendMode()
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetGameMode() == Defines::GameMode::LEGEND_MODE;
}

// Helmets close to the bat; away from it every other fielder wears his cap.
Headgear GetHeadgear(std::size_t fielder, FielderType place)
{
    if (GetIsHelmetFielder(place))
        return Headgear::Helmet;
    return fielder % 2 == 1 ? Headgear::Cap : Headgear::None;
}
}

void PresetFieldingArrangement::OnCreate()
{
    const GameManager* game = GameManager::Instance();
    (void)m_FieldingArrangementData.Load(game && game->GetMatchType() == Defines::MatchType::TEST_MATCH);
}

void PresetFieldingArrangement::OnStart()
{
    LoadGameMode();
}

void PresetFieldingArrangement::LoadGameMode()
{
    const MatchInfo* match = GetMatch();
    SetFieldingArrangementOnGroundAndUi(match ? match->GetInnings().iFieldingType : 0,
                                        match ? match->GetInnings().iFieldingMode : kFieldingAttacking, false);
}

void PresetFieldingArrangement::SetDefaultFielding()
{
    constexpr int OffersToPlayer = 4, LegendTypes[]{ 9, 13, 23 };

    const MatchInfo* match = GetMatch();
    if (!match)
        return;
    m_ScoringShots = 0;
    if (GetIsLegendMode())
        return SetFieldingArrangementOnGroundAndUi(LegendTypes[Random::Play().Int(0, 3)], kFieldingAttacking, true);
    // Whoever bowls first finds a field with which nothing is wrong yet.
    const auto mode = GetPart(*match) == PowerPlay::First ? kFieldingAttacking : kFieldingNormal;
    SetFieldingArrangementOnGroundAndUi(Random::Play().Int(0, OffersToPlayer), mode, true);
}

void PresetFieldingArrangement::SetFieldingArrangementOnGroundAndUi(int fieldingType, PresetFieldingMode fieldingMode,
                                                                    bool isAIPlay)
{
    const std::optional<FieldOfNine> field = m_FieldingArrangementData.GetField(fieldingMode, fieldingType);
    if (!field)
        return;
    m_iFieldingType = fieldingType;
    m_iFieldingMode = fieldingMode;
    m_FielderTypes  = *field;
    if (MatchInfo* match = GetMatch(); match && isAIPlay)
    {
        match->GetInnings().iFieldingMode     = fieldingMode;
        match->GetInnings().iFieldingType     = fieldingType;
        match->GetInnings().iFieldingCategary = 0;
    }
    PlaceFielders();
}

void PresetFieldingArrangement::SetFieldingBasedOnBatsmanHand()
{
    const MatchInfo* current = GetMatch();
    const int        over    = current ? current->GetInnings().TeamBallsFaced / BallsPerOver : 0;
    if (std::exchange(m_Over, over) != over)
        changeFieldBasedOnRunrate();
    PlaceFielders();
}

void PresetFieldingArrangement::PlaceFielders()
{
    const GamePlayController* play    = GamePlayController::Instance();
    const FieldingManager*    manager = play ? play->GetFieldingManager() : nullptr;
    const Ball*               ball    = play ? play->GetBallController() : nullptr;
    if (!manager)
        return;

    const MatchInfo*                      match     = play->GetMatchInfo();
    const BowlerStats*                    bowler    = match ? match->GetCurrentBowler() : nullptr;
    const bool                            isSpinner = bowler && bowler->GetIsSpinner();
    const Defines::BatsmanHand            hand      = ball ? ball->GetStrikerHand() : Defines::BatsmanHand::kRightHand;
    const std::vector<FielderController*> fielders  = manager->GetFielders();
    std::vector<PlacedFielder>            placed;
    for (std::size_t i = 0; i < std::min(fielders.size(), m_FielderTypes.size()); ++i)
    {
        const Vector3 place = m_FieldingArrangementData.GetPlace(m_FielderTypes[i], hand, isSpinner);
        fielders[i]->SetInitialParameters(place, m_FielderTypes[i]);
        PutOn(fielders[i]->GetGameObject(), GetHeadgear(i, m_FielderTypes[i]));
        placed.push_back({ place, m_FielderTypes[i] });
    }
    if (ball)
        GameDataReader::Instance().UpdateOpenAngleListForPlayingShots(ball->GetStrikerPosition(), hand, placed);
}

bool PresetFieldingArrangement::GetCanBeSet() const
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    return bowler && play->GetIsUserBowling() && bowler->GetDeliveryState() <= BowlerDeliveryState::kAdjustSwingOrSpin;
}

void PresetFieldingArrangement::Choose(int modeStep, int typeStep)
{
    const MatchInfo* match = GetMatch();
    if (!GetCanBeSet())
        return;
    const auto mode = GetNextMode(m_iFieldingMode, match ? GetPart(*match) : PowerPlay::None, modeStep);
    const int  type = mode == m_iFieldingMode ? GetNextType(mode, m_iFieldingType, typeStep) : 0;
    SetFieldingArrangementOnGroundAndUi(type, mode, true);
}

void PresetFieldingArrangement::changeFieldBasedOnRunrate()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    if (!match || play->GetIsUserBowling())
        return;

    const InningsData& innings = match->GetInnings();
    const auto         mode    = match->laws.isTest ? m_iFieldingMode
                                 : GetIsLegendMode()
                                     ? kFieldingAttacking
                                     : ChooseFieldingMode(match->laws.overs, GetPart(*match), match->getRunRateCurrentInnings());
    const BowlerStats* bowler  = match->GetCurrentBowler();
    const int          type    = GameDataReader::Instance().getFieldInOtherLength(
                    mode, m_iFieldingType, innings.bounceBallCount, match->getInnningsPercentage(),
        bowler ? bowler->type : Defines::BowlerType::kFast, Random::Play().Part());
    SetFieldingArrangementOnGroundAndUi(type, mode, true);
}

void PresetFieldingArrangement::SetFieldingByAiBasedOnBatsmanShots(int runs, bool isBoundary)
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || play->GetIsUserBowling() || !GetIsFieldBeaten(m_ScoringShots, runs, isBoundary))
        return;
    play->hasFieldChanged = true;
    changeFieldBasedOnRunrate();
}
