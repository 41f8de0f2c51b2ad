/*
 * Shows how long a friend's invitation is still valid: 45 gives "FRIEND IS WAITING [45s]". The
 * caller does the counting.
 */
#include "online/friends/DeepLinkPendingView.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(DeepLinkPendingView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Text);
}

void DeepLinkPendingView::ShowSeconds(int seconds)
{
    SetWords(m_Text, fmt::format("FRIEND IS WAITING [{}s]", seconds));
}
