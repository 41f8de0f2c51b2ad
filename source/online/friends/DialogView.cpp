/*
 * Runs the callback of a waiting dialog after the dialog has closed, at most once for each
 * SetState.
 */
#include "online/friends/DialogView.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

REFLECT(DialogView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_State);
    METHOD(Cancel);
}

void DialogView::SetState(const std::string& message, std::function<void()> onCancel)
{
    m_OnCancel = std::move(onCancel);
    SetWords(m_State, message);
}

void DialogView::Cancel()
{
    // Emptied first, so that a second Cancel finds nothing to call.
    const auto tell = std::exchange(m_OnCancel, {});
    Close();
    if (tell)
        tell();
}
