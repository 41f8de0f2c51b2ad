#pragma once

#include "core/singletons/Manager.h"

#include <string>

// Follows a link that somebody has sent the player: into the friend's room, as soon as a menu is there to start from.
class DeepLinkHandler : public Manager<DeepLinkHandler>
{
    REFLECTED(DeepLinkHandler);

public:
    static constexpr int deeplinkInviteExpiry = 120;  // seconds

    // False, with a message for the player, if it isn't one of ours.
    bool HandleDynamicLink(const std::string& link);

protected:
    void OnFrame() override;

private:
    void Follow();
    void Forget();

    std::string m_RoomCode;  // none: nobody waits
    float       m_SecondsLeft  = 0;
    int         m_ShownSeconds = 0;
    bool        m_IsMakingTeam = false;
};
