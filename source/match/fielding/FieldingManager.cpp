#include "match/fielding/FieldingManager.h"

#include "core/sound/SoundManager.h"
#include "core/util/MathUtilities.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingBowler.h"
#include "match/fielding/KeeperController.h"
#include "match/fielding/ReturnChoice.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

REFLECT(FieldingManager)
{
    HookOrder(1);  // PresetFieldingArrangement has read its tables by then
    Base<Component>();
}

namespace
{
BatsmanController* GetBatsmen()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBatsmanController() : nullptr;
}

void PlaySound(SoundEventID event)
{
    if (SoundManager::IsIntanceCreated())
        SoundManager::Instance().PlayGameSFX(event);
}
}

void FieldingManager::OnCreate()
{
    for (FielderController* fielder : GetGameObject().GetAllBelow<FielderController>())
        m_Fielders.emplace_back(fielder);
}

void FieldingManager::OnStart()
{
    m_Keeper = GameObject::FindFirst<KeeperController>();
    m_Bowler = GameObject::FindFirst<FieldingBowler>();
}

std::vector<FielderController*> FieldingManager::GetFielders() const
{
    std::vector<FielderController*> fielders;
    for (const Handle<FielderController>& handle : m_Fielders)
        if (FielderController* fielder = handle.Get())
            fielders.push_back(fielder);
    return fielders;
}

const TakeBook& FieldingManager::GetTakes()
{
    if (!std::exchange(m_HasTakes, true))
        m_Takes = { FielderTakes::OfFielders(GameDataReader::Instance()), FielderTakes::OfKeeper(GameDataReader::Instance()) };
    return m_Takes;
}

void FieldingManager::Reset()
{
    m_Taker                   = nullptr;
    isCloseInFielderActivated = false;
    m_SimulatedBallData       = {};
    for (FielderControllerBase* player : GetAll())
        player->Reset();
}

std::vector<FielderControllerBase*> FieldingManager::GetAll() const
{
    const std::vector<FielderController*> fielders = GetFielders();
    std::vector<FielderControllerBase*>   all(fielders.begin(), fielders.end());
    for (const bool isAtKeepersEnd : { true, false })
        if (StumpsGuard* guard = GetGuard(isAtKeepersEnd))
            all.push_back(guard);
    return all;
}

void FieldingManager::OnBowlingStarted()
{
    for (FielderControllerBase* player : GetAll())
        player->OnBowlingStarted();
}

bool FieldingManager::GetAreBatsmenRunning()
{
    const BatsmanController* batsmen = GetBatsmen();
    return batsmen && batsmen->IsBatsmanRunning();
}

// Who goes for it

void FieldingManager::SetBallData()
{
    const GamePlayController* play = GamePlayController::Instance();
    const Ball*               ball = play ? play->GetBallController() : nullptr;
    if (!ball || ball->GetPath().GetIsEmpty())
        return;
    const std::vector<FielderControllerBase*> players = GetAll();
    std::vector<FieldPlayer>                  places;
    for (const FielderControllerBase* player : players)
        places.push_back(player->GetFieldPlayer());
    Send(PlanChase(places, ball->GetPath(), GetTakes()), players);
}

void FieldingManager::Send(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players)
{
    constexpr float CloseIn = 16;  // metres from the striker's stumps

    const Ball&            ball  = *GamePlayController::Instance()->GetBallController();
    FielderControllerBase* taker = plan.taker ? players[*plan.taker] : nullptr;
    m_Taker                      = taker;
    m_SimulatedBallData          = taker ? ball.GetPath().GetPoints()[plan.gathering.index] : ball.GetPath().GetPoints().back();
    m_SimulatedBallData.time     = std::max(m_SimulatedBallData.time, plan.gathering.takeTime);
    isCloseInFielderActivated =
        taker && MathUtilities::GetDistanceExcludingYAxis(GetBallFielderIntersectionPoint(), { 0, 0, StumpsZ }) < CloseIn;

    for (FielderControllerBase* player : players)
        if (player != taker)
            player->StopBallChase();
    if (plan.backing)
        if (auto* backer = dynamic_cast<FielderController*>(players[plan.backing->player]))
            taker ? backer->BackUp(plan.backing->place) : backer->ChaseToRope(plan.backing->place);
    if (taker)
    {
        taker->ActivateFielder(plan.gathering);
        // Both wickets need somebody who can take a throw.
        for (const bool isAtKeepersEnd : { true, false })
            if (StumpsGuard* guard = GetGuard(isAtKeepersEnd); guard && guard != taker)
                guard->MoveToStumps(GetBallFielderIntersectionPoint());
    }

    if (BatsmanController* batsmen = GetBatsmen())
    {
        batsmen->OnBallHit(!taker, ball.GetIsThinEdge());
        if (taker && !ball.GetHitBody())
            batsmen->InitiateAIRBW(m_SimulatedBallData, false, -ReturnSeconds);
    }
}

// Whoever guards his stumps goes on to them.
void FieldingManager::OnBallCollection()
{
    for (FielderController* fielder : GetFielders())
        fielder->StopBallChase();
}

StumpsGuard* FieldingManager::GetGuard(bool isAtKeepersEnd) const
{
    return isAtKeepersEnd ? static_cast<StumpsGuard*>(m_Keeper.Get()) : m_Bowler.Get();
}

// Appeals and celebrations

bool FieldingManager::ClaimCatch(const FielderControllerBase& catcher, BattingStatus how)
{
    constexpr float SignalDelay = 3.5f;

    GamePlayController* play    = GamePlayController::Instance();
    const MatchInfo*    match   = play->GetMatchInfo();
    BallOutcome&        outcome = play->GetBallOutcome();
    if (!outcome.isHit || !GetIsOutPossible(how, outcome.isWideBall, outcome.isNoBall || (match && match->isFreehit)))
        return false;
    outcome.outEvent = how;
    outcome.caughtBy = catcher.GetFielderStats().ID;
    if (BatsmanController* batsmen = GetBatsmen())
    {
        batsmen->SetRBWBatsmenCrossedMidPitch();
        batsmen->HideUIRBWControls();
        batsmen->PlayBatsmanAnim(BatsmanAnimation::kBatsmanWalkAfterOut, 0, true);
    }
    PlayWicketCelebrationAnim(&catcher.GetGameObject());
    play->ShowUmpireSignalOnBallCollection(SignalDelay, false);
    return true;
}

void FieldingManager::PlayAppealAnimation()
{
    PlaySound(SoundEventID::SFX_LbwOut);
    for (FielderControllerBase* player : GetAll())
        player->PlayAppealAnimation();
}

void FieldingManager::PlayWicketCelebrationAnim(const GameObject* wicketTaker)
{
    for (FielderControllerBase* player : GetAll())
        player->PlayWicketCelebrationAnim(wicketTaker);
}
