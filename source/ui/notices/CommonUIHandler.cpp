/*
 * Routes notices to the panels that show them and keeps the queue behind the message panels.
 * Raised messages go to one of two message views, system toasts to ToastView, and connection
 * events to a strip for a spectator or a blocking screen for a player. Events that interrupt the
 * match also stop the time scale, and HideMLOverlay takes back both. A message view shows the
 * front of m_Messages: UpdateMessage adds to the deque, OnFrame and HideEarlier remove from it,
 * and ShowFirst restarts the reading time for whatever is then in front.
 */
#include "ui/notices/CommonUIHandler.h"

#include "core/context/GameContext.h"
#include "core/defines/MLEventData.h"
#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "engine/device/Machine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "engine/ui/Text.h"
#include "ui/framework/AnimatableUIComponentController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/notices/MLInGameInfoPanel.h"
#include "ui/notices/ServerNotificationView.h"
#include "ui/notices/ToastView.h"

#include <fmt/format.h>

REFLECT(CommonUIHandler)
{}

REFLECT(Orvel::UI::MessageView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_MessageText);
}

REFLECT(Orvel::UI::InGameMessageView)
{
    Base<Orvel::UI::MessageView>();
}

using namespace Orvel::UI;

namespace
{
constexpr double MessageSeconds            = 10;
constexpr double SecondsToRead             = 2.5;  // at least; a warning of two lines takes longer
constexpr double LettersPerSecond          = 16;   // of a slow reader
constexpr float  DisconnectedBackdropAlpha = 0.5f;

// The player taps, or presses a key that works in menus.
bool GetGoesOn()
{
    const Input& input = Input::Get();
    return input.GetPressWentDown() || input.GetConfirmWentDown() || input.GetBackWentDown();
}
}

void CommonUIHandler::OnCreate()
{
    // Has to come before the check, which lets a second copy of this component leave before it
    // subscribes. Otherwise one message would be handled twice.
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    Toasts::onRaised.Add(this, &CommonUIHandler::ShowMessage);
    Scenes::Get().onLoaded.Add(*this, [this](const std::string&) { isGamePaused = false; });  // a pause ends with its scene
    Machine::Get().OnToast.Add(this, &CommonUIHandler::OnSystemToast);
}

void CommonUIHandler::OnSystemToast(std::string text)
{
    ResuableUIContainer::Show<ToastView>()->UpdateMessage(text);
}

void CommonUIHandler::ShowMessage(const std::string& message, bool isIngame)
{
    // Both branches give a MessageView, and the virtual UpdateMessage decides whether the text
    // waits in the queue or replaces the one before.
    MessageView* panel = isIngame ? ResuableUIContainer::Show<InGameMessageView>() : ResuableUIContainer::Show<MessageView>();
    panel->UpdateMessage(message);
}

void CommonUIHandler::HideEarlierMessage()
{
    // HideEarlier returns at once on an empty queue, so both views can be asked without knowing
    // which of them is in use.
    ResuableUIContainer::Get<MessageView>()->HideEarlier();
    ResuableUIContainer::Get<InGameMessageView>()->HideEarlier();
}

void CommonUIHandler::SetMLInfoActive(bool enable, const std::string& message, bool blockUI)
{
    LoggerUtil::Log(fmt::format("[SetMLInfoActive]enable: {} message: {}", enable, message));
    if (enable)
        ResuableUIContainer::Show<MLInGameInfoPanel>()->UpdateView(message, blockUI);
    else
        ResuableUIContainer::Hide<MLInGameInfoPanel>();
}

void CommonUIHandler::SetMLDisconnectedInfoActive(bool enable, const std::string& message)
{
    if (enable)
        ResuableUIContainer::Show<FullScreenRaycastBlocker>()->UpdateView(message, DisconnectedBackdropAlpha);
    else
        ResuableUIContainer::Hide<FullScreenRaycastBlocker>();
}

void CommonUIHandler::OnMLEvent(const MLEventData& eventData, bool isSpectating)
{
    // The flag records that an event wrote the line on the strip. HideMLOverlay needs it to leave
    // alone a line that came from a direct call of SetMLInfoActive.
    const auto show = [&](const std::string& text) {
        if (isSpectating)
            SetMLInfoActive(m_IsLineOnStrip = true, text);
        else
            SetMLDisconnectedInfoActive(true, text);
    };
    // One event can carry several codes. They are handled in the order of the container, so a
    // later code can undo what an earlier one has shown.
    for (const auto& [code, text] : eventData.Parameters)
        switch (code)
        {
        // Falls through on purpose: the server strip goes first, then the game pauses and the text
        // appears as for the two codes below.
        case MLManagerEvents::kClientDisconnected: ResuableUIContainer::Hide<ServerNotificationView>(); [[fallthrough]];
        case MLManagerEvents::kPlayerLeftTheRoom:
        case MLManagerEvents::KOpponentStartedLoading:
            Pause();
            show(text);
            break;
        case MLManagerEvents::kPlayerEnteredRoom:
        case MLManagerEvents::kPlayerJoinedTheRoom:
        case MLManagerEvents::kClientConnected:
        case MLManagerEvents::KOpponentFinishedLoading: HideMLOverlay(); break;
        // Removes only the blocking screen. The game isn't resumed here, that is left to the four
        // codes above.
        case MLManagerEvents::kConnectedToMasterServer: SetMLDisconnectedInfoActive(false); break;
        // Ignores the text of the event and doesn't pause by itself.
        case MLManagerEvents::kClientReconnectionTimer: show("LOST CONNECTION,\nWAITING TO RECONNECT..."); break;
        case MLManagerEvents::kConnectionMaxAttemptsFailure: show(text); break;
        default: break;
        }
}

void CommonUIHandler::HideMLOverlay()
{
    Resume();
    SetMLDisconnectedInfoActive(false);
    // Reads and clears the flag in one step, so a second call doesn't hide a line that somebody
    // else has put there since.
    if (std::exchange(m_IsLineOnStrip, false))
        SetMLInfoActive(false);
}

// Remembers the scale only while it is above zero. At a scale of 0.5 the first call stores 0.5 and
// sets 0; a second call finds 0 and keeps the 0.5, so Resume doesn't bring back a stopped game.
void CommonUIHandler::Pause()
{
    // This may be called several times while the connection is lost.
    if (Clock::Get().GetScale() > 0)
        m_PrevTimescale = Clock::Get().GetScale();
    GameSpeed::Get().SetTimeScale(0);
}

void CommonUIHandler::Resume()
{
    if (!isGamePaused)
        GameSpeed::Get().SetTimeScale(m_PrevTimescale);
}

namespace Orvel::UI
{
// A text that is already queued isn't added again, only its time is renewed, which makes it count
// as new in HideEarlier. If it is the one in sight, its reading time starts over. A text that
// lands behind another one just waits.
void MessageView::UpdateMessage(const std::string& message)
{
    const double now   = Clock::Get().GetRealSeconds();
    const auto   known = std::ranges::find(m_Messages, message, &Message::text);
    if (known == m_Messages.end())
        m_Messages.push_back({ message, now });
    else
        known->raisedAt = now;
    if (m_Messages.front().text == message)
        ShowFirst();
}

// Needs at least one message, because front() of an empty deque is undefined. The callers check
// this or have just added one.
void MessageView::ShowFirst()
{
    m_ShownAt = Clock::Get().GetRealSeconds();
    if (Text* text = m_MessageText.Get())
        text->SetText(m_Messages.front().text);
    AnimatableUIComponentController::Reveal(*this);
}

void MessageView::OnFrame()
{
    if (m_Messages.empty())
        return;
    const double seconds = Clock::Get().GetRealSeconds() - m_ShownAt;
    // The longer of the two times counts: 32 bytes would need 2 seconds, so 2.5 apply, while 80
    // bytes need 5. size() counts bytes, so letters outside ASCII add more than one each.
    const double secondsToRead =
        std::max(SecondsToRead, static_cast<double>(m_Messages.front().text.size()) / LettersPerSecond);
    // Hidden after a time or a key, so that it doesn't cover the title of the next screen.
    const bool isRead = seconds > secondsToRead && (m_Messages.size() > 1 || GetGoesOn());
    if (seconds <= MessageSeconds && !isRead)
        return;
    m_Messages.pop_front();
    // The next message gets its full time from now on, however long it has waited.
    m_Messages.empty() ? Close() : ShowFirst();
}

// The message in sight decides: if it was raised within the last half second, nothing changes.
// Otherwise all older than that are removed. With messages raised at 0, 0.2 and 4.0 and a call at
// 4.1, the first two go and the third is shown.
void MessageView::HideEarlier()
{
    constexpr double Moment = 0.5;

    const auto isEarlier = [now = Clock::Get().GetRealSeconds()](const Message& one) { return now - one.raisedAt > Moment; };
    if (m_Messages.empty() || !isEarlier(m_Messages.front()))
        return;
    std::erase_if(m_Messages, isEarlier);
    m_Messages.empty() ? Close() : ShowFirst();
}

void InGameMessageView::UpdateMessage(const std::string& message)
{
    // With the queue empty the base class puts the new message in front and shows it at once, with
    // its full reading time.
    m_Messages.clear();
    MessageView::UpdateMessage(message);
}
}
