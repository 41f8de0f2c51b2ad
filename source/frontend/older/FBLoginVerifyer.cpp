#include "frontend/older/FBLoginVerifyer.h"

#include "engine/reflection/Reflect.h"
#include "online/accounts/AccountManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/profile/Accounts.h"

REFLECT(Orvel::UI::FBLoginFailedView)
{
    Base<AbstractAnimatableResuableUI>();
    METHOD(OnClickSignOut);
}

namespace Orvel::UI
{
void FBLoginVerifyer::Verify(bool networkSuccess, const std::function<void()>& onVerified)
{
    constexpr float SecondsToRead = 2;
    const Account*  user          = Accounts::Instance().GetUser();
    if (!networkSuccess)
        ResuableUIContainer::Show<ServerNotificationView>()->UpdateView("COULD NOT REACH QZ SERVER", false, SecondsToRead);
    else if (!user || user->GetIsGuest())
        ResuableUIContainer::Show<FBLoginFailedView>();
    else
        onVerified();
}

void FBLoginFailedView::OnShow()
{
    ResuableUIContainer::Hide<ServerNotificationView>();
}

void FBLoginFailedView::OnClickSignOut()
{
    Close();
    AccountManager::SignOutToLogin();
}
}
