/*
 * Shows messages one after another. The end of each sequence calls ShowNext, which takes the next
 * text from the queue or hides the view. UpdateMessage therefore starts this chain only when
 * m_IsMessageShown is false, and otherwise just adds to the queue.
 */
#include "ui/notices/ToastView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(Orvel::UI::ToastView)
{
    Base<AbstractResuableUI>();
    FIELD(m_Message);
    FIELD(m_FadeSeconds);
    FIELD(m_StaySeconds);
}

namespace Orvel::UI
{
void ToastView::OnInitialize()
{
    OpacityGroup& group = GetGameObject().GetOrAdd<OpacityGroup>();
    group.SetAlpha(0);
    group.SetTakesInput(false);
    group.SetBlocksInput(false);
}

void ToastView::UpdateMessage(const std::string& message)
{
    const auto isSame = [capitals = Utf8::ToUpper(message)](const std::string& other) {
        return Utf8::ToUpper(other) == capitals;
    };
    // Compared in capitals, so "Saved" and "SAVED" are the same. The flag is checked first because
    // m_Shown still holds the last text after the view has gone, and that text may be shown again.
    if (m_IsMessageShown && (isSame(m_Shown) || std::ranges::any_of(m_Messages, isSame)))
        return;
    m_Messages.push_back(message);
    if (!m_IsMessageShown)
        ShowNext();
}

void ToastView::ShowNext()
{
    m_IsMessageShown = !m_Messages.empty();
    if (!m_IsMessageShown)
        return ResuableUIContainer::Hide(*this);

    // Copied before pop_front destroys it, and kept for the comparison in UpdateMessage.
    m_Shown = m_Messages.front();
    m_Messages.pop_front();
    if (Text* text = m_Message.Get())
        text->SetText(m_Shown);

    OpacityGroup& group = *GetComponent<OpacityGroup>();
    const auto    fade  = [&](float alpha) {
        return Tween(group, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, alpha, m_FadeSeconds);
    };
    TweenSequence sequence;
    // With the default times a message takes 0.5 + 1.5 + 0.5 = 2.5 seconds.
    sequence.Append(fade(1)).AppendPause(m_StaySeconds).Append(fade(0));
    Tweens::Get().Start(sequence.ToTween({ .target = this, .onEnd = [this] { ShowNext(); } }));
}

void ToastView::OnDispose()
{
    m_Messages.clear();
}
}
