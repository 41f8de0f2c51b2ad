#include "online/friends/DeepLinkHandler.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "online/friends/DeepLinkPendingView.h"
#include "online/friends/GameInvites.h"
#include "online/friends/InviteLinks.h"
#include "online/friends/SharedHighlights.h"
#include "online/session/MLManager.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/manager/GameManager.h"

using Defines::MatchType;

REFLECT(DeepLinkHandler)
{}

void DeepLinkHandler::SetStart(std::filesystem::path dataFolder, std::string link)
{
    s_DataFolder = std::move(dataFolder);
    s_StartLink  = std::move(link);
}

void DeepLinkHandler::OnCreate()
{
    if (!s_DataFolder.empty())
        m_Door = std::make_unique<LinkDoor>(s_DataFolder);
    if (const std::string link = std::exchange(s_StartLink, {}); !link.empty())
        HandleDynamicLink(link);
}

bool DeepLinkHandler::HandleDynamicLink(const std::string& link)
{
    const std::optional<InviteLinks::Link> read = InviteLinks::Read(link);
    if (!read)
    {
        Toasts::Raise("This link leads nowhere");
        return false;
    }
    if (read->kind == InviteLinks::Link::Kind::Highlights)
    {
        m_HighlightsCode = read->code;
        return true;
    }
    m_RoomCode     = read->code;
    m_SecondsLeft  = deeplinkInviteExpiry;
    m_IsMakingTeam = false;
    EventManager::TriggerEvent(GameEvents::ON_DEEPLINK_GAMINVITE_CLICKED);
    return true;
}

void DeepLinkHandler::OnFrame()
{
    if (const std::optional<std::string> link = m_Door ? m_Door->Take() : std::nullopt)
        HandleDynamicLink(*link);
    if (!m_HighlightsCode.empty() && GameManager::_IsInitialized && GameInvites::FindMenu())
        SharedHighlights::Follow(std::exchange(m_HighlightsCode, {}));
    if (m_RoomCode.empty())
        return;
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    if (m_SecondsLeft <= 0)
        return Forget();
    if (!GameManager::_IsInitialized)
        return;
    const int seconds = static_cast<int>(std::ceil(m_SecondsLeft));
    if (std::exchange(m_ShownSeconds, seconds) != seconds)
        ResuableUIContainer::Show<DeepLinkPendingView>()->ShowSeconds(seconds);
    Follow();
}

void DeepLinkHandler::Follow()
{
    IUIStateMachine* menu = GameInvites::FindMenu();
    if (!menu || !menu->CurrentState())
        return;
    if (!RankedDataUpdater::Instance().GetModel())
    {
        // He makes his team first; the friend waits as long as he can.
        if (!std::exchange(m_IsMakingTeam, true))
            menu->SwitchState<MultiplayerMainMenuView>();
        return;
    }
    const std::string room = m_RoomCode;
    Forget();
    GameInvites::OpenMatch(*menu, { .type = GetIsRoomCode(room, true) ? MatchType::COOP : MatchType::FRIENDLY, .room = room });
}

void DeepLinkHandler::Forget()
{
    m_RoomCode.clear();
    ResuableUIContainer::Hide<DeepLinkPendingView>();
}
