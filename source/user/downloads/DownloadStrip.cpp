#include "user/downloads/DownloadStrip.h"

#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"

using Orvel::UI::ServerNotificationView;

DownloadStrip::~DownloadStrip()
{
    if (const ServerNotificationView* view = m_View.Get())
        ResuableUIContainer::Hide(*view);
}

void DownloadStrip::Show(const std::string& message)
{
    constexpr bool  BlocksTouches = true, HasBackdrop = true;
    constexpr float UntilHidden = 0;

    ServerNotificationView* view = ResuableUIContainer::Show<ServerNotificationView>();
    m_View                       = view;
    view->UpdateView(message, BlocksTouches, UntilHidden, HasBackdrop);
}

void DownloadStrip::SetProgress(float part) const
{
    if (ServerNotificationView* view = m_View.Get())
        view->SetProgress(part);
}
