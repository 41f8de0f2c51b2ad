#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/LinkDoor.h"

#include <memory>
#include <string>

// Follows a link that somebody has sent the player: into the friend's room, as soon as a menu is there to start from.
class DeepLinkHandler : public Manager<DeepLinkHandler>
{
    REFLECTED(DeepLinkHandler);

public:
    static constexpr int deeplinkInviteExpiry = 120;  // seconds

    // Said at the start, before anybody can follow it. The folder of the saves tells this game from others.
    static void SetStart(std::filesystem::path dataFolder, std::string link);

    // False, with a message for the player, if it isn't one of ours.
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
    std::string m_RoomCode;  // none: nobody waits
    float       m_SecondsLeft  = 0;
    int         m_ShownSeconds = 0;
    bool        m_IsMakingTeam = false;
    std::string m_Refusal;  // to be shown in the next menu
};
