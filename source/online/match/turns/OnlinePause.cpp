#include "online/match/turns/OnlinePause.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "online/session/MLManager.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/InGameState.h"
#include "presentation/screens/UIPauseScreen.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(OnlinePause)
{}

namespace
{
constexpr int   MostPauses   = 3;
constexpr float LongestPause = 15;  // seconds
constexpr float LineMayTake  = 5;   // seconds for the other device to report the end of the pause

const char* DescribePause(const std::string& pauser)
{
    const MLManager& session = MLManager::Instance();
    if (session.GetIsSpectating())
        return "PLEASE WAIT, A PLAYER HAS PAUSED THE GAME.";
    return session.GetSeats().GetIsOnOwnSide(pauser) ? "PLEASE WAIT, YOUR PARTNER HAS PAUSED THE GAME."
                                                     : "PLEASE WAIT, OPPONENT HAS PAUSED THE GAME.";
}
}

void OnlinePause::OnCreate()
{
    MLManager::Instance().GetEvents().onEvent.Add(this, &OnlinePause::OnEvent);
    // A game that is started again counts its player's pauses anew.
    MLManager::Instance().GetClient().onPlayerLeft.Add(
        *this, [this](const RoomPlayer& player) { m_CurrentInGamePauseAttempts.erase(player.user); });
}

void OnlinePause::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

bool OnlinePause::AskForPause()
{
    if (!m_Pauser.empty())
        return false;
    const std::string own = MLManager::Instance().GetSeats().GetOwnUser();
    if (m_CurrentInGamePauseAttempts[own] >= MostPauses)
    {
        Toasts::Raise("YOU HAVE REACHED THE MAXIMUM ATTEMPTS ALLOWED TO PAUSE THE GAME.", true);
        return false;
    }
    ++m_CurrentInGamePauseAttempts[own];
    m_Pauser      = own;
    m_SecondsLeft = LongestPause;
    m_IsOwn = m_IsMenuOpen = true;
    SendPause(true);
    return true;
}

void OnlinePause::SendPause(bool isPaused) const
{
    MLManager::Instance().GetEvents().RaiseEvent(kPauseIngame, { { Params[0], isPaused } });
}

void OnlinePause::OnEvent(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    const bool*         pauses = event.code == kPauseIngame && data ? data->Find<bool>(Params[0]) : nullptr;
    if (!pauses || !sender)
        return;
    if (!*pauses && sender->user == m_Pauser)
        return End();
    // The other player's own game enforces the limit. If it was manipulated, its further pauses are ignored here.
    if (!*pauses || !m_Pauser.empty() || ++m_CurrentInGamePauseAttempts[sender->user] > MostPauses)
        return;
    // Between two balls another screen may be open. It stays open, and the next ball waits. A spectator has no use for the menu,
    // which offers to give the match up.
    GamePlayUIController* screens = GamePlayUIController::Instance();
    m_Pauser                      = sender->user;
    m_SecondsLeft                 = LongestPause + LineMayTake;
    m_IsOwn                       = false;
    m_IsMenuOpen = screens && screens->CheckIsCurrentState<InGameState>() && !MLManager::Instance().GetIsSpectating();
    if (m_IsMenuOpen)
        screens->SwitchScreen<UIPauseScreen>();
}

void OnlinePause::OnFrame()
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    if (m_Pauser.empty() || !screens)
        return;
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    const bool isBackInPlay = m_IsMenuOpen && !screens->GetIsMovingOn() && screens->CheckIsCurrentState<InGameState>();
    const bool isMatchOver  = !m_IsMenuOpen && MLManager::Instance().GetIsConcluded();
    if (m_SecondsLeft <= 0 || isBackInPlay || isMatchOver)
        End();
    else
        Show(screens->CurrentState());
}

void OnlinePause::Show(IUIState* screen) const
{
    const std::string words = m_IsOwn ? fmt::format("TIME REMAINING: {:.0f} SECONDS", m_SecondsLeft) : DescribePause(m_Pauser);
    const bool        isScreenOpen = GamePlayUIController::Instance()->GetIsScreenOpen();
    if (auto* menu = dynamic_cast<UIPauseScreen*>(screen))
        menu->ShowOnlinePause(words, m_IsOwn);
    else if (!m_IsMenuOpen)  // a screen that stays open needs the room for its buttons
        CommonUIHandler::Instance().SetMLInfoActive(!isScreenOpen, words);
    else if (isScreenOpen)  // the settings or the score card, which close with the pause
        if (const GameObject* note = dynamic_cast<Component*>(screen)->GetGameObject().FindBelow("Note"))
            note->Get<Text>()->SetText(words);
}

void OnlinePause::End()
{
    m_Pauser.clear();
    if (std::exchange(m_IsOwn, false))
        SendPause(false);
    if (!std::exchange(m_IsMenuOpen, false))
        return CommonUIHandler::Instance().SetMLInfoActive(false);
    // Somebody has given the match up from the menu. Play would take the keys from the result above it, and from the popups that
    // can be the only way out.
    if (MLManager::Instance().GetIsConcluded())
        return;
    Orvel::UI::PopupBuilder::Hide();  // the question whether to give up the match, for example
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->ShowPlay();
}
