#include "online/friends/InviteFriendPanel.h"

#include "core/events/Toasts.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/friends/InviteLinks.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/profile/Accounts.h"

REFLECT(InviteFriendPanel)
{
    FIELD(m_InviteFriendRoomCode);
    METHOD(OnCopy);
    METHOD(OnShare);
}

namespace
{
std::string GetRoomCode()
{
    const Account* user = Accounts::Instance().GetUser();
    return user ? user->code : "";
}
}

void InviteFriendPanel::OnEnable()
{
    m_InviteFriendRoomCode.Get()->SetPlainText(GetRoomCode());
}

void InviteFriendPanel::OnCopy()
{
    Machine::Get().SetClipboard(GetRoomCode());
    Toasts::Raise("Code copied to clipboard");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(true, GetRoomCode());
}

void InviteFriendPanel::OnShare()
{
    Machine::Get().SetClipboard(InviteLinks::GetInvitation(GetRoomCode()));
    Toasts::Raise("Invitation copied: send it to your friend");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(false, GetRoomCode());
}
