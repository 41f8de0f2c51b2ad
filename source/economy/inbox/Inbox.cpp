#include "economy/inbox/Inbox.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/bars/UiTopBar.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"

REFLECT_ENUM(InboxMessageType, None, Reward, Info, BroadCastReward, Navigation, PersonalInfo, RedirectURL)

REFLECT(InboxItem)
{
    FIELD(type);
    FIELD(heading);
    FIELD(body);
    FIELD(rewardList);
    FIELD(documentID);
    FIELD(inGameNavigationData);
    FIELD(redirectURL);
}

REFLECT(Inbox)
{}

namespace
{
std::string GetClaimKey(const InboxItem& message)
{
    return "inbox/" + message.documentID;
}

MessageStatus GetStatusOf(const InboxItem& message)
{
    return GameManager::Instance()->GetUserProfile().GetMessageStatus(message.documentID);
}

void SetStatusOf(const InboxItem& message, MessageStatus status)
{
    GameManager::Instance()->GetUserProfile().UpdateOrSetMessageStatus(message.documentID, status);
    GameManager::Instance()->SaveUserProfileData();
    Inbox::Instance().RefreshBadge();
}

void SendInboxActionEvents(const InboxItem& message, bool isDelete, const std::string& button)
{
    AnalyticsEvent::Instance().Send(
        isDelete ? "Inbox_Msg_Delete" : "Inbox_Msg_Read",
        { "Remote", message.documentID, ToText(message.type), isDelete ? "Delete" : "Read", button },
        AnalyticsEvent::Tail::Full);
}
}

void Inbox::OnCreate()
{
    [[maybe_unused]] const bool isLoaded = LoadTable("Data/Economy/InboxData", m_Messages);  // reported if not
}

std::vector<InboxItem> Inbox::GetMessages() const
{
    std::vector<InboxItem> messages = m_Messages;
    std::erase_if(messages, [](const InboxItem& message) {
        return GetStatusOf(message) == MessageStatus::Delete || PurchaseManager::Instance().GetWasGiven(GetClaimKey(message));
    });
    return messages;
}

bool Inbox::GetIsNew(const InboxItem& message)
{
    return GetStatusOf(message) == MessageStatus::New;
}

void Inbox::MarkAsRead(const InboxItem& message)
{
    if (!GetIsNew(message))
        return;
    SetStatusOf(message, MessageStatus::Read);
    SendInboxActionEvents(message, false, "MarkAsRead");
}

void Inbox::Delete(const InboxItem& message)
{
    SetStatusOf(message, MessageStatus::Delete);
    SendInboxActionEvents(message, true, "");
}

bool Inbox::Claim(const InboxItem& message)
{
    const ProfileTransaction transaction;
    if (!PurchaseManager::Instance().GiveOnce(GetClaimKey(message), message.rewardList))
        return false;
    SetStatusOf(message, MessageStatus::Delete);

    AnalyticsEvent& events = AnalyticsEvent::Instance();
    SendInboxActionEvents(message, false, "Claim");
    events.Send("Inbox_Msg_Reward_Claim", { "Remote", message.documentID, ToText(message.type) }, AnalyticsEvent::Tail::Full,
                events.GetRewardSlots("Source|", message.rewardList));
    return true;
}

void Inbox::RefreshBadge() const
{
    UiTopBar::SetNewMessageCount(static_cast<int>(std::ranges::count_if(GetMessages(), &Inbox::GetIsNew)));
}
