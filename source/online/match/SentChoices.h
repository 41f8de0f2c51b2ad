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

// Sends and receives the choices of players: batsmen, bowlers, the field, and the bowler's delivery.
class SentChoices
{
public:
    explicit SentChoices(GamePlayController& play);

    void Send(const Command& command, Driver from);
    void SendField();

    // False if it is another kind of event. Other devices may be a few seconds ahead, so their choices wait until this one gets
    // there.
    bool Take(const SeatedPlayer& sender, const RoomEvent& event);
    void Apply(BallStep step);

    // Selections of batsmen and bowlers are sent only once.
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
    std::map<std::string, FieldSetting> m_Fields;      // fields that wait to be set, by the user who has sent them
    std::optional<FieldSetting>         m_KnownField;  // the field that all devices have
};
