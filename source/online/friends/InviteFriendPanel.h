#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// The code of the player's own room, while he waits there for a friend.
class InviteFriendPanel : public Component
{
    REFLECTED(InviteFriendPanel);

protected:
    void OnEnable() override;

private:
    void OnCopy();
    void OnShare();

    Handle<Text> m_InviteFriendRoomCode;
};
