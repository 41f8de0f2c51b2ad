/*
 * Shows a strip with a message, and if wanted animated dots, a progress bar and a time after which
 * it hides. UpdateView first stops what the previous message left running and then starts anew, so
 * the tween and the timer belong to the text in sight. OnHide stops them too.
 */
#include "ui/notices/ServerNotificationView.h"

#include "core/context/GameContext.h"
#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"

REFLECT(Orvel::UI::ServerNotificationView)
{
    Base<AbstractResuableUI>();
    FIELD(m_MessageText);
    FIELD(m_Backdrop);
    FIELD(m_Progress);
}

namespace Orvel::UI
{
namespace
{
constexpr float BackdropAlpha = 0.8f;
constexpr float DotsSeconds   = 0.5f;
constexpr int   DotCount      = 3;

// In the player's language, with all the dots that are typed.
std::string EndWithDots(const std::string& message)
{
    std::string words = Language::Get().TranslateWords(message);
    // "LOADING.." becomes "LOADING" and then gets three dots. If there are only dots,
    // find_last_not_of gives npos, and npos + 1 is 0, so everything is erased before the dots are
    // added.
    words.erase(words.find_last_not_of('.') + 1);
    return words.append(DotCount, '.');
}
}

void ServerNotificationView::UpdateView(const std::string& message, bool blockRaycast, float autoHideInTime, bool greyBG)
{
    // An inactive strip ignores the call, so no timer or tween starts for a text that nobody sees.
    if (!GetGameObject().GetIsActiveInScene())
        return;
    if (message.empty() || GameContext::Get().GetHidesServerNews())
        return ResuableUIContainer::Hide(*this);

    ResuableUIContainer::Hide<FullScreenRaycastBlocker>();
    // Has to come before the new text and timer. The old timer would hide the new message too
    // early, and the old tween would go on with the character count of the old text.
    StopWaiting();
    SetProgress(0);
    // Two dots in a row anywhere in the message are enough; a single full stop isn't.
    const bool isWaiting = message.find("..") != std::string::npos;
    if (Text* text = m_MessageText.Get())
        text->SetText(isWaiting ? EndWithDots(message) : message);
    if (Image* backdrop = m_Backdrop.Get())
    {
        backdrop->SetColor({ 0, 0, 0, greyBG ? BackdropAlpha : 0 });
        backdrop->SetTakesHits(blockRaycast);
    }

    m_OverrideBack = blockRaycast;
    if (blockRaycast)
        HardwareBackButtonController::AddListener(*this);
    else
        HardwareBackButtonController::RemoveListener(*this);

    // Comes after the text is set, because TypeDots counts its characters.
    if (isWaiting)
        TypeDots();
    // The timer holds a handle instead of the bare pointer, since the view may be gone when the
    // time is up.
    if (autoHideInTime > 0)
        m_AutoHide = Scheduler::Get().AfterReal(autoHideInTime, [self = Handle<ServerNotificationView>(this)] {
            if (const ServerNotificationView* view = self.Get())
                ResuableUIContainer::Hide(*view);
        });
}

void ServerNotificationView::SetProgress(float part)
{
    if (Image* bar = m_Progress.Get())
        bar->SetFillAmount(part);
}

void ServerNotificationView::TypeDots()
{
    Text* text = m_MessageText.Get();
    if (!text)
        return;
    const int  count = static_cast<int>(text->GetCharacterCount());
    const auto type  = [text, count](double part, bool) {
        // The fraction is spread over four steps, from no dot to three: 0 gives 0, 0.3 gives 1,
        // 0.6 gives 2 and 0.9 gives 3. A text of 10 characters thus shows 7, 8, 9 and then 10.
        const int typed = static_cast<int>((part - std::floor(part)) * (DotCount + 1));
        text->SetVisibleCharacters(count - DotCount + typed);
    };
    m_Tweener = Tweens::Get().Start(Tween(type, DotsSeconds, { .ease = Ease::Linear, .loops = -1, .target = text }));
}

void ServerNotificationView::StopWaiting()
{
    Tweens::Get().Stop(m_Tweener);
    Scheduler::Get().Stop(m_AutoHide);
    // Lifts the limit the tween has set, or the next message could lose its last characters.
    if (Text* text = m_MessageText.Get())
        text->SetVisibleCharacters(std::nullopt);
}

void ServerNotificationView::OnHide()
{
    LoggerUtil::Log("Friends - Hide server notification view");
    StopWaiting();
    AbstractResuableUI::OnHide();
}
}
