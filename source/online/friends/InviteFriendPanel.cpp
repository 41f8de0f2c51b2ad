/*
 * Puts the code of the player's room on the panel and, at the press of a button, copies either
 * that bare code or a whole invitation to the clipboard. SetRoom has to come first, since both
 * buttons work from the room name that it keeps.
 */
#include "online/friends/InviteFriendPanel.h"

#include "core/events/Toasts.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/friends/GameInvite.h"
#include "online/friends/InviteLinks.h"
#include "telemetry/AnalyticsEvent.h"

REFLECT(InviteFriendPanel)
{
    FIELD(m_InviteFriendRoomCode);
    METHOD(OnCopy);
    METHOD(OnShare);
}

void InviteFriendPanel::SetRoom(const std::string& room)
{
    m_Room = room;
    m_InviteFriendRoomCode.Get()->SetPlainText(GetCode());
}

std::string InviteFriendPanel::GetCode() const
{
    return m_Room.substr(0, LettersOfRoomCode);
}

void InviteFriendPanel::OnCopy()
{
    Machine::Get().SetClipboard(GetCode());
    Toasts::Raise("Code copied to clipboard");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(true, GetCode());
}

void InviteFriendPanel::OnShare()
{
    // The whole room name goes in, not the code on the panel, because GetInvitation tells co-op
    // rooms from others by it.
    Machine::Get().SetClipboard(InviteLinks::GetInvitation(m_Room));
    Toasts::Raise("Invitation copied: send it to your friend");
    AnalyticsEvent::Instance().OnMultiplayerInviteCopyCode(false, GetCode());
}
