/*
 * Asks the player about one invitation and reports a single answer. UpdateView stores the callback
 * and starts the countdown; the buttons, the back key and the timeout all end in Close, which
 * takes the callback away before calling it.
 */
#include "online/friends/GameInviteNotificationView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "online/session/MLManager.h"
#include "ui/SceneParts.h"

REFLECT(GameInviteNotificationView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_InviterName);
    FIELD(m_InvitationMessage);
    FIELD(m_Fee);
    FIELD(m_InvitationTTL);
    METHOD(Accept);
    METHOD(Decline);
}

void GameInviteNotificationView::UpdateView(const std::string& inviter, const std::string& message, const std::string& fee,
                                            std::function<void(Answer answer)> onAnswer)
{
    m_OnAnswer    = std::move(onAnswer);
    m_SecondsLeft = TTL;
    m_ShownAt     = Clock::Get().GetRealSeconds();
    m_InviterName.Get()->SetPlainText(inviter);
    SetWords(m_InvitationMessage, message);
    SetWords(m_Fee, fee);
    m_Fee.Get()->GetGameObject().SetActive(!fee.empty());
}

void GameInviteNotificationView::OnFrame()
{
    // Once answered, the callback is empty and the countdown stands still.
    if (!m_OnAnswer)
        return;
    // Uses real time, as on the friend's device.
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    // Rounded up and kept from 1 to TTL: 9.2 shows 10, 0.3 shows 1, and 0 is never shown.
    SetWords(m_InvitationTTL, std::to_string(std::clamp(static_cast<int>(std::ceil(m_SecondsLeft)), 1, TTL)));
    if (m_SecondsLeft <= 0)
        Close(Answer::TimedOut);
}

// It comes while the player does something else. What he was about to press lies below its buttons now.
void GameInviteNotificationView::OnPressed(Answer answer)
{
    if (!PointerWatch::Get().GetIsQuestionTooNew(m_ShownAt))
        Close(answer);
}

void GameInviteNotificationView::Close(Answer answer)
{
    // The callback runs last, when the view is already closed and can be shown again with a new
    // one.
    const auto tell = std::exchange(m_OnAnswer, {});
    AbstractResuableUI::Close();
    if (tell)
        tell(answer);
}
