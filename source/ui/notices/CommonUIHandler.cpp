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
constexpr float MessageSeconds            = 10;
constexpr float SecondsToRead             = 2.5f;  // at least; a warning of two lines takes longer
constexpr float LettersPerSecond          = 16;    // of a slow reader
constexpr float DisconnectedBackdropAlpha = 0.5f;

// The player taps, or presses a key that works in menus.
bool GetGoesOn()
{
    const Input& input = Input::Get();
    return input.GetPressWentDown() || input.GetConfirmWentDown() || input.GetBackWentDown();
}
}

void CommonUIHandler::OnCreate()
{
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
    MessageView* panel = isIngame ? ResuableUIContainer::Show<InGameMessageView>() : ResuableUIContainer::Show<MessageView>();
    panel->UpdateMessage(message);
    m_Timer         = 0;
    m_SecondsToRead = std::max(SecondsToRead, static_cast<float>(message.size()) / LettersPerSecond);
}

void CommonUIHandler::OnFrame()
{
    if (m_Timer < 0)
        return;
    m_Timer += Clock::Get().GetUnscaledFrameSeconds();
    // Hidden after a time or a key, so that it doesn't cover the title of the next screen.
    const bool isRead = m_Timer > m_SecondsToRead && GetGoesOn();
    if (m_Timer > MessageSeconds || isRead)
        HideMessage();
}

void CommonUIHandler::HideEarlierMessage()
{
    constexpr float Moment = 0.5f;
    if (m_Timer > Moment)
        HideMessage();
}

void CommonUIHandler::HideMessage()
{
    m_Timer = -1;
    ResuableUIContainer::Hide<MessageView>();
    ResuableUIContainer::Hide<InGameMessageView>();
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
    const auto show = [&](const std::string& text) {
        if (isSpectating)
            SetMLInfoActive(m_IsLineOnStrip = true, text);
        else
            SetMLDisconnectedInfoActive(true, text);
    };
    for (const auto& [code, text] : eventData.Parameters)
        switch (code)
        {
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
        case MLManagerEvents::kConnectedToMasterServer: SetMLDisconnectedInfoActive(false); break;
        case MLManagerEvents::kClientReconnectionTimer: show("LOST CONNECTION,\nWAITING TO RECONNECT..."); break;
        case MLManagerEvents::kConnectionMaxAttemptsFailure: show(text); break;
        default: break;
        }
}

void CommonUIHandler::HideMLOverlay()
{
    Resume();
    SetMLDisconnectedInfoActive(false);
    if (std::exchange(m_IsLineOnStrip, false))
        SetMLInfoActive(false);
}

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
void MessageView::UpdateMessage(const std::string& message)
{
    if (Text* text = m_MessageText.Get())
        text->SetText(message);
    AnimatableUIComponentController::Reveal(*this);
}
}
