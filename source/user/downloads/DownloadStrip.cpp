/*
 * Shows the notice of a running download, and pairs the event that starts network monitoring with
 * the one that stops it. The view is reached through a handle that is checked before each later
 * use, as it may be gone by then.
 */
#include "user/downloads/DownloadStrip.h"

#include "core/events/EventManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"

using Orvel::UI::ServerNotificationView;

DownloadStrip::~DownloadStrip()
{
    if (m_IsShown)
        EventManager::TriggerEvent(GameEvents::STOP_NETWORK_MONITORING);
    if (const ServerNotificationView* view = m_View.Get())
        ResuableUIContainer::Hide(*view);
}

void DownloadStrip::Show(const std::string& message)
{
    constexpr bool  BlocksTouches = true, HasBackdrop = true;
    constexpr float UntilHidden = 0;

    // std::exchange returns the old value, so only the first message sends the event; later ones
    // just change the text.
    if (!std::exchange(m_IsShown, true))
        EventManager::TriggerEvent(GameEvents::START_NETWORK_MONITORING);
    ServerNotificationView* view = ResuableUIContainer::Show<ServerNotificationView>();
    m_View                       = view;
    view->UpdateView(message, BlocksTouches, UntilHidden, HasBackdrop);
}

void DownloadStrip::SetProgress(float part) const
{
    if (ServerNotificationView* view = m_View.Get())
        view->SetProgress(part);
}
