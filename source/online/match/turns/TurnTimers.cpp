#include "online/match/turns/TurnTimers.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "online/match/turns/FieldClock.h"
#include "online/match/turns/MPTimerPanel.h"
#include "online/match/turns/TimerNews.h"
#include "online/session/MLManager.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UIPauseScreen.h"
#include "presentation/screens/UIScoreCard.h"
#include "setup/prematch/SquadLoadingPanel.h"
#include "ui/framework/ResuableUIContainer.h"

using namespace MLEventCodes;
using Orvel::UI::MPTimerPanel;
using Protocol::Table;

REFLECT(TurnTimers)
{}

namespace
{
bool GetIsAiming(Turn turn)
{
    return turn >= Turn::PitchPoint;
}
}

void TurnTimers::Join(GamePlayController& play)
{
    m_Play = &play;
    MLManager::Instance().GetEvents().onEvent.Add(this, &TurnTimers::OnEvent);
}

void TurnTimers::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

void TurnTimers::OnFrame()
{
    const MLManager& session = MLManager::Instance();
    if (!m_Play || session.GetLocalUserState() == MLState::kGameEnd)
        return ResuableUIContainer::Hide<MPTimerPanel>();
    UpdateOwnTurn();
    if (session.GetAreAllHere())
        for (auto& [user, time] : m_Times)
            if (time.Step(session.GetRealSeconds()) && user == session.GetSeats().GetOwnUser())
                ChooseForPlayer(m_OwnTurn, *m_Play.Get());
    ShowTimes();
}

void TurnTimers::UpdateOwnTurn()
{
    MLManager&        session = MLManager::Instance();
    const std::string own     = session.GetSeats().GetOwnUser();
    if (!session.GetSeats().Find(own))
        return;  // this is a spectator
    Countdown& time = m_Times[own];
    const Turn turn = FindOwnTurn(*m_Play.Get());
    if (turn != m_OwnTurn)
    {
        ReportTurn(std::exchange(m_OwnTurn, turn), *m_Play.Get(), time);
        m_IsPaused = false;
        time.Stop();
        if (turn != Turn::None)
            time.Start(GetLimit(turn));
    }

    // Most choices are made before the time is shown, so the others are told only when it appears.
    if (time.GetIsShown() != std::exchange(m_IsTold, time.GetIsShown()))
        session.GetEvents().RaiseEvent(kTimerDataSync,
                                       m_IsTold ? TellTimerStart(own, GetLimit(turn).seconds) : TellTimerStop(own));

    // Setting the field and a pause don't use up the bowler's time.
    const bool isPaused = GetIsAiming(turn) && (GetComponent<FieldClock>()->GetIsOpen() || m_Play.Get()->GetIsGamePaused());
    if (isPaused == std::exchange(m_IsPaused, isPaused))
        return;
    time.SetIsPaused(isPaused);
    if (m_IsTold)
        session.GetEvents().RaiseEvent(kTimerDataSync, TellTimerPause(own, isPaused));
}

void TurnTimers::OnEvent(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (event.code == kTimerDataSync && data && sender)
        FollowTimer(m_Times[sender->user], *data);
}

// Faces are missing until the match is made.
void TurnTimers::ShowPlayers()
{
    MPTimerPanel& panel = *ResuableUIContainer::Get<MPTimerPanel>();
    m_HasFaces          = m_Play.Get()->GetMatchInfo() != nullptr;
    m_Cards.clear();
    for (const SeatedPlayer& player : ListCardOwners())
    {
        panel.GetCard(m_Cards.size()).ShowPlayer(player, m_Play.Get()->GetMatchInfo());
        m_Cards.push_back(player.user);
    }
}

// Shows all four cards while one of the players has to choose.
void TurnTimers::ShowPartners(MPTimerPanel& panel)
{
    const auto isChoosing = [this](std::size_t card) { return m_Times[m_Cards[card]].GetIsShown(); };
    bool       isAnybody  = false;
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
        if (isChoosing(i))
        {
            m_InFront[i / 2] = i;
            isAnybody        = true;
        }
    for (std::size_t i = 0; isAnybody && i < m_Cards.size(); ++i)
        if (!isChoosing(i))
            panel.GetCard(i).ShowWaiting(m_InFront[i / 2] == i);
}

void TurnTimers::ShowTimes()
{
    const CutScenesController*  scenes        = CutScenesController::Instance();
    const CutSceneID            scene         = scenes ? scenes->CurrentCutSceneID() : CutSceneID::kNone;
    const GamePlayUIController* screens       = GamePlayUIController::Instance();
    const bool                  isPaused      = m_IsPaused || (screens && screens->CheckIsCurrentState<UIPauseScreen>());
    const bool                  isOnScoreCard = screens && screens->CheckIsCurrentState<UIScoreCard>();
    // The screen with the elevens has no room for the cards, nor has a spectator's score card.
    const bool                  hasRoom = !(screens && screens->CheckIsCurrentState<SquadLoadingPanel>()) &&
                         !(isOnScoreCard && MLManager::Instance().GetIsSpectating());
    if ((scene != CutSceneID::kNone && scene != CutSceneID::kToss) || !hasRoom || isPaused)
        return ResuableUIContainer::Hide<MPTimerPanel>();

    MPTimerPanel& panel = *ResuableUIContainer::Show<MPTimerPanel>();
    if (m_Cards.empty() || m_HasFaces != (m_Play.Get()->GetMatchInfo() != nullptr))
        ShowPlayers();
    panel.SetAnimationState(m_OwnTurn == Turn::Batsman || m_OwnTurn == Turn::Bowler ? 1.0f : 0.0f);
    panel.SetIsOnScoreCard(isOnScoreCard);
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
        panel.GetCard(i).ShowTime(m_Times[m_Cards[i]], m_Cards.size() > 2);
    // Not while bowling, because the prompts for the bowler are in that place, nor where only two cards have room.
    if (m_Cards.size() > 2 && !GetIsAiming(m_OwnTurn) && !isOnScoreCard)
        ShowPartners(panel);
}
