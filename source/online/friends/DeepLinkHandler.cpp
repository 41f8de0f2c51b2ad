/*
 * Keeps a link until the game can act on it. Links come from the start of the program or, while it
 * runs, through m_Door, and HandleDynamicLink turns them into a code for highlights or for a room.
 * OnFrame then waits for a menu, counts down the invitation and lets Follow enter the room. An
 * invitation is also saved in Preferences, so that OnCreate can resume it with the time that is
 * left. Forget ends it in both places.
 */
#include "online/friends/DeepLinkHandler.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "online/friends/DeepLinkPendingView.h"
#include "online/friends/GameInvites.h"
#include "online/friends/InviteLinks.h"
#include "online/friends/SharedHighlights.h"
#include "online/session/MLManager.h"
#include "online/session/OnlineScreens.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using Defines::MatchType;

namespace
{
constexpr const char* InviteKey      = "GameInviteRoomID";
constexpr float       RefusalSeconds = 2;

// Saved until it is used or too old, because the game may be closed while the friend is waiting.
struct KeptInvite
{
    std::string  roomID;
    std::int64_t timeStamp = 0;  // Unix seconds
};
}

REFLECT(KeptInvite)
{
    FIELD(roomID);
    FIELD(timeStamp);
}
REFLECT(DeepLinkHandler)
{}

void DeepLinkHandler::SetStart(std::filesystem::path dataFolder, std::string link)
{
    // OnCreate reads both values, so they must be set before the handler is created.
    s_DataFolder = std::move(dataFolder);
    s_StartLink  = std::move(link);
}

void DeepLinkHandler::OnCreate()
{
    if (!s_DataFolder.empty())
        m_Door = std::make_unique<LinkDoor>(s_DataFolder);
    // The link is taken out so that it is used once. If there is one, a saved invitation isn't
    // resumed.
    if (const std::string link = std::exchange(s_StartLink, {}); !link.empty())
        HandleDynamicLink(link);
    else
        ResumeInvite();
}

void DeepLinkHandler::ResumeInvite()
{
    const std::string kept = Preferences::Get().GetText(InviteKey);
    if (kept.empty())
        return;
    KeptInvite invite;
    // The code must have the form of one of the two kinds of room, since Follow later derives the
    // type of match from it.
    if (!ReadJson(kept, invite).empty() || !(GetIsRoomCode(invite.roomID, false) || GetIsRoomCode(invite.roomID, true)))
    {
        Forget();
        m_Refusal = "FAILED TO JOIN FRIENDS GAME";
        return;
    }
    m_RoomCode = invite.roomID;
    // If the clock was set back, the age would be below 0.
    const std::int64_t age = std::max<std::int64_t>(Utility::GetTimestampNow() - invite.timeStamp, 0);
    // Saved 50 seconds ago, an invitation has 120 - 50 = 70 seconds left. After 200 seconds the
    // result is -80, and OnFrame reports it as expired.
    m_SecondsLeft          = static_cast<float>(deeplinkInviteExpiry - age);
}

bool DeepLinkHandler::HandleDynamicLink(const std::string& link)
{
    const std::optional<InviteLinks::Link> read = InviteLinks::Read(link);
    if (!read)
    {
        Toasts::Raise("This link doesn't work");
        return false;
    }
    if (read->kind == InviteLinks::Link::Kind::Highlights)
    {
        m_HighlightsCode = read->code;
        return true;
    }
    // A new invitation replaces one that is still waiting, along with its saved copy and any
    // message not yet shown.
    m_RoomCode     = read->code;
    m_SecondsLeft  = deeplinkInviteExpiry;
    m_IsMakingTeam = false;
    m_Refusal.clear();
    Preferences::Get().SetText(InviteKey, WriteJson(KeptInvite{ m_RoomCode, Utility::GetTimestampNow() }));
    EventManager::TriggerEvent(GameEvents::ON_DEEPLINK_GAMINVITE_CLICKED);
    return true;
}

void DeepLinkHandler::OnFrame()
{
    if (const std::optional<std::string> link = m_Door ? m_Door->Take() : std::nullopt)
        HandleDynamicLink(*link);
    // The code waits here until a menu is open, and taking it out keeps the next frame from
    // following it again.
    if (!m_HighlightsCode.empty() && GameManager::_IsInitialized && GameInvites::FindMenu())
        SharedHighlights::Follow(std::exchange(m_HighlightsCode, {}));
    if (!m_Refusal.empty() && GameManager::_IsInitialized && GameInvites::FindMenu())
        ResuableUIContainer::Show<Orvel::UI::ServerNotificationView>()->UpdateView(std::exchange(m_Refusal, {}), false,
                                                                                   RefusalSeconds);
    if (m_RoomCode.empty())
        return;
    // A beginner can't follow the link yet, so it mustn't hurry him through the lessons. The next menu tells him why.
    const bool isBeginner =
        GameManager::_IsInitialized && FindModeLock("Multiplayer", GameManager::Instance()->GetUserProfile());
    // The time also runs while the game is loading and during a beginner's lessons, though for a
    // beginner its end has no effect here.
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    if (m_SecondsLeft <= 0 && !isBeginner)
    {
        Forget();
        m_Refusal = "LINK HAS EXPIRED";
        return;
    }
    if (!GameManager::_IsInitialized)
        return;
    const int seconds = static_cast<int>(std::ceil(m_SecondsLeft));
    // The view changes only with the whole second, so 69.2 shows as 70. The exchange comes first
    // and keeps the number current even while the view isn't updated.
    if (std::exchange(m_ShownSeconds, seconds) != seconds && !GameInvites::GetIsInMatch() && !isBeginner)
        ResuableUIContainer::Show<DeepLinkPendingView>()->ShowSeconds(seconds);
    Follow();
}

void DeepLinkHandler::Follow()
{
    IUIStateMachine* menu = GameInvites::FindMenu();
    if (!menu || !menu->CurrentState())
        return;
    // Skipped once the hub was opened for making a team, as the player has already passed this
    // check.
    if (!m_IsMakingTeam && !OnlineScreens::CheckHubDoor(*menu))
        return Forget();
    if (!RankedDataUpdater::Instance().GetModel())
    {
        // A player without a team must create one first. The friend waits as long as the invitation is valid.
        if (!std::exchange(m_IsMakingTeam, true))
            OnlineScreens::OpenHub(*menu);
        return;
    }
    // Copied because Forget clears m_RoomCode. Forgetting comes before the room is opened, so each
    // invitation is tried once, even if CheckCanFollow refuses it.
    const std::string room = m_RoomCode;
    const MatchType   type = GetIsRoomCode(room, true) ? MatchType::COOP : MatchType::FRIENDLY;
    Forget();
    if (GameInvites::CheckCanFollow(type))
        OnlineScreens::OpenMatchUp(*menu, { .type = type, .room = room });
}

void DeepLinkHandler::Forget()
{
    m_RoomCode.clear();
    Preferences::Get().Delete(InviteKey);
    ResuableUIContainer::Hide<DeepLinkPendingView>();
}
