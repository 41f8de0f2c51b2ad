#include "economy/inbox/Inbox.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/Goods.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/bars/UiTopBar.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

REFLECT_ENUM(InboxMessageType, None, Reward, Info, BroadCastReward, Navigation, PersonalInfo, RedirectURL)

REFLECT(InboxItem)
{
    FIELD(type);
    FIELD(heading);
    FIELD(body);
    FIELD(rewardList);
    FIELD(documentID);
    FIELD(isRewardClaim);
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

// A newer server may know rewards that this version can't give.
void DropUnknownRewards(std::vector<InboxItem>& messages)
{
    for (InboxItem& message : messages)
    {
        const bool isKnown = !message.rewardList.empty() && std::ranges::all_of(message.rewardList, &GetCanDeliver);
        if (isKnown || !message.isRewardItem())
            continue;
        Log::Warning("Message \"" + message.heading + "\" is shown without its reward, which this version doesn't know.");
        message.rewardList.clear();
        message.type = message.type == InboxMessageType::Reward ? InboxMessageType::PersonalInfo : InboxMessageType::Info;
    }
}
}

void Inbox::OnCreate()
{
    LoadMessages();
    RemoteConfigHandler::OnDataDownloadedFromServer.Add(*this, [this](RemotConfigDataDownloadStatus) {
        LoadMessages();
        if (GameManager::_IsInitialized)
            RefreshBadge();
    });
}

// Loads the messages of the game itself, and those that the server sends to all players.
void Inbox::LoadMessages()
{
    [[maybe_unused]] const bool isLoaded = LoadTable("Data/Economy/InboxData", m_Messages);  // a failure is logged
    std::vector<InboxItem>      broadcasts;
    if (const std::string text = RemoteConfigHandler::Instance().GetStringValue("InboxData"); !text.empty())
        if (const TextProblems problems = ReadJson(text, broadcasts); !problems.empty())
            Log::Warning("Some of the server's messages can't be shown in full: " + ToText(problems, "InboxData"));
    DropUnknownRewards(broadcasts);
    m_Messages.insert(m_Messages.end(), broadcasts.begin(), broadcasts.end());
}

void Inbox::SetPersonalMessages(std::vector<InboxItem> messages)
{
    DropUnknownRewards(messages);
    m_PersonalMessages = std::move(messages);
    std::vector<std::string> ids;
    for (const std::vector<InboxItem>* list : { &m_Messages, &m_PersonalMessages })
        std::ranges::transform(*list, std::back_inserter(ids), &InboxItem::documentID);
    GameManager::Instance()->GetUserProfile().SanitizeMessageStatusData(ids);
    RefreshBadge();
    ReportUnread();
}

void Inbox::ReportUnread()
{
    if (std::exchange(s_IsUnreadReported, true))
        return;
    const std::vector<InboxItem> messages = GetMessages();
    const auto                   countNew = [&messages](std::initializer_list<InboxMessageType> types) {
        return std::to_string(std::ranges::count_if(
            messages, [types](const InboxItem& one) { return GetIsNew(one) && std::ranges::count(types, one.type) > 0; }));
    };
    using enum InboxMessageType;
    AnalyticsEvent::Instance().Send("Inbox_Msg_Unread",
                                    { countNew({ Reward, BroadCastReward }), countNew({ Info, PersonalInfo }) },
                                    AnalyticsEvent::Tail::Full);
}

void Inbox::TellIfPersonal(const InboxItem& message) const
{
    if (std::ranges::find(m_PersonalMessages, message.documentID, &InboxItem::documentID) != m_PersonalMessages.end())
        onPersonalMessageDone.Call(message.documentID);
}

std::vector<InboxItem> Inbox::GetMessages() const
{
    std::vector<InboxItem> messages = m_PersonalMessages;
    messages.insert(messages.end(), m_Messages.begin(), m_Messages.end());
    std::erase_if(messages, &GetIsDone);
    return messages;
}

bool Inbox::GetIsDone(const InboxItem& message)
{
    return GetStatusOf(message) == MessageStatus::Delete || PurchaseManager::Instance().GetWasGiven(GetClaimKey(message)) ||
           (message.isRewardClaim && !message.isRewardItem());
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
    TellIfPersonal(message);
    SendInboxActionEvents(message, true, "");
}

bool Inbox::Claim(const InboxItem& message)
{
    {
        const ProfileTransaction transaction;
        if (!PurchaseManager::Instance().GiveOnce(GetClaimKey(message), message.rewardList))
            return false;
        SetStatusOf(message, MessageStatus::Delete);
    }
    TellIfPersonal(message);  // once the reward is saved

    AnalyticsEvent& events = AnalyticsEvent::Instance();
    SendInboxActionEvents(message, false, "Claim");
    events.Send("Inbox_Msg_Reward_Claim", { "Remote", message.documentID, ToText(message.type) }, AnalyticsEvent::Tail::Full,
                events.GetRewardSlots("Source|", message.rewardList));
    s_IsUnreadReported = true;
    return true;
}

void Inbox::RefreshBadge() const
{
    UiTopBar::SetNewMessageCount(static_cast<int>(std::ranges::count_if(GetMessages(), &Inbox::GetIsNew)));
}
