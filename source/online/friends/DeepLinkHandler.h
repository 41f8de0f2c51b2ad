#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/LinkDoor.h"

#include <memory>
#include <string>

// Follows a link from a friend: enters the friend's room as soon as a menu is open from which that is possible.
class DeepLinkHandler : public Manager<DeepLinkHandler>
{
    REFLECTED(DeepLinkHandler);

public:
    static constexpr int deeplinkInviteExpiry = 120;  // seconds

    // Set at the start of the program. The folder of the saves identifies this game among others that run.
    static void SetStart(std::filesystem::path dataFolder, std::string link);

    // False, with a message for the player, if it isn't a link of this game.
    bool HandleDynamicLink(const std::string& link);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ResumeInvite();
    void Follow();
    void Forget();

    static inline std::filesystem::path s_DataFolder;
    static inline std::string           s_StartLink;

    std::unique_ptr<LinkDoor> m_Door;

    std::string m_HighlightsCode;
    std::string m_RoomCode;  // empty: no invitation
    float       m_SecondsLeft  = 0;
    int         m_ShownSeconds = 0;
    bool        m_IsMakingTeam = false;
    std::string m_Refusal;  // shown in the next menu
};
