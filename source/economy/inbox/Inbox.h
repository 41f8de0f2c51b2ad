#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <string>
#include <vector>

// Numbers are sent.
enum class InboxMessageType {
    None            = -1,
    Reward          = 0,
    Info            = 1,
    BroadCastReward = 2,
    Navigation      = 3,
    PersonalInfo    = 4,
    RedirectURL     = 5
};

struct InboxItem
{
    InboxMessageType            type = InboxMessageType::None;
    std::string                 heading;
    std::string                 body;
    std::vector<ItemAttributes> rewardList;
    std::string                 documentID;
    bool                        isRewardClaim = false;  // a message without a reward isn't shown then
    // A shelf of the store ("Gems"), or a card of the home screen ("TOURNAMENT"), also with a tab ("TOURNAMENT/eDomestic")
    std::string                 inGameNavigationData;
    std::string                 redirectURL;

    bool isRewardItem() const { return type == InboxMessageType::Reward || type == InboxMessageType::BroadCastReward; }
    bool isNavigationItem() const { return type == InboxMessageType::Navigation || type == InboxMessageType::RedirectURL; }
};

// The player's messages. Every change updates the badge in the top bar.
class Inbox : public Manager<Inbox>
{
    REFLECTED(Inbox);

public:
    std::vector<InboxItem> GetMessages() const;  // without deleted and claimed ones
    static bool            GetIsNew(const InboxItem& message);
    static bool            GetIsDone(const InboxItem& message);  // deleted or claimed

    // Messages from the server for this player only. The listeners tell the server which ones are done.
    void                                        SetPersonalMessages(std::vector<InboxItem> messages);
    static inline Listeners<const std::string&> onPersonalMessageDone;

    void MarkAsRead(const InboxItem& message);
    void Delete(const InboxItem& message);
    bool Claim(const InboxItem& message);  // false if the reward was already given

    void RefreshBadge() const;
    void ReportUnread();  // only once in each run, and not after a claim

protected:
    void OnCreate() override;

private:
    void LoadMessages();
    void TellIfPersonal(const InboxItem& message) const;

    static inline bool s_IsUnreadReported = false;  // for the whole run, also after signing out

    std::vector<InboxItem> m_Messages;  // messages for all players
    std::vector<InboxItem> m_PersonalMessages;
};
