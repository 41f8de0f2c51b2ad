#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

// Shows how a friend can enter the room in which the player is waiting: a code to type, or a link.
class InviteFriendPanel : public Component
{
    REFLECTED(InviteFriendPanel);

public:
    void SetRoom(const std::string& room);

private:
    std::string GetCode() const;
    void        OnCopy();
    void        OnShare();

    Handle<Text> m_InviteFriendRoomCode;
    std::string  m_Room;
};
