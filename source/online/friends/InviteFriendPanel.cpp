#include "online/friends/InviteFriendPanel.h"

#include "core/events/Toasts.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/friends/FriendsManager.h"
#include "online/friends/InviteLinks.h"
#include "telemetry/AnalyticsEvent.h"

REFLECT(InviteFriendPanel)
{
    FIELD(m_InviteFriendRoomCode);
    METHOD(OnCopy);
    METHOD(OnShare);
}

void InviteFriendPanel::OnEnable()
{
    m_InviteFriendRoomCode.Get()->SetPlainText(GetOwnCode());
}

void InviteFriendPanel::OnCopy()
{
    Machine::Get().SetClipboard(GetOwnCode());
    Toasts::Raise("Code copied to clipboard");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(true, GetOwnCode());
}

void InviteFriendPanel::OnShare()
{
    Machine::Get().SetClipboard(InviteLinks::GetInvitation(GetOwnCode()));
    Toasts::Raise("Invitation copied: send it to your friend");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(false, GetOwnCode());
}
