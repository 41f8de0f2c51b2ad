#pragma once

#include "engine/Handle.h"
#include "match/fielding/FieldSetting.h"
#include "match/gameplay/Commands.h"
#include "online/match/BallStep.h"
#include "protocol/Value.h"

#include <deque>
#include <map>
#include <optional>
#include <string>

class GamePlayController;
struct RoomEvent;
struct SeatedPlayer;

// What players choose, on its way between the devices: who bats and bowls, the field, and the bowler's ball.
class SentChoices
{
public:
    explicit SentChoices(GamePlayController& play)
        : m_Play(&play)
    {}

    void Send(const Command& command, Driver from);
    void SendField();

    // False for any other event. Other players may be a few seconds ahead: their choices wait until play here has come to them.
    bool Take(const SeatedPlayer& sender, const RoomEvent& event);
    void Apply(BallStep step);

    // Who bats or bowls next is said only once.
    bool GetHasSelections() const;
    void Forget() { m_Commands.clear(); }

private:
    struct SentCommand
    {
        std::string user;
        Command     command;
    };

    void TakeField(const SeatedPlayer& sender, const Protocol::Table& data);
    void ApplyField(BallStep step);
    bool GetIsDue(const Command& command, BallStep step) const;
    bool GetIsOwner(const std::string& user, Role role) const;

    Handle<GamePlayController>          m_Play;
    std::deque<SentCommand>             m_Commands;
    std::map<std::string, FieldSetting> m_Fields;      // to set, by the user who has sent it
    std::optional<FieldSetting>         m_KnownField;  // by all devices
};
