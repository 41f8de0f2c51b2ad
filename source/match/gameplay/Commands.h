#pragma once

#include "core/defines/PlayDefines.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "match/batting/RunningTypes.h"
#include "match/bowling/BowlingSide.h"
#include "match/bowling/BowlingTypes.h"
#include "match/fielding/FieldSetting.h"
#include "match/gameplay/Drivers.h"

#include <array>
#include <functional>
#include <variant>
#include <vector>

// What a player can ask of the match. Commands are plain data in terms of the ground: no screen directions, no pointers.

struct ShotCommand
{
    static constexpr Role Sender = Role::Striker;

    Defines::ShotType    type       = Defines::ShotType::Push;
    Defines::ProShotType foot       = Defines::ProShotType::Frontfoot;
    float                degrees    = 180;  // as the striker sees it: 0 past the keeper, 90 square on the leg side
    int                  presetShot = -1;   // a row of the shot table, in place of the batsman's own choice
};

struct StepCommand
{
    static constexpr Role Sender = Role::Striker;

    float metres = 0;  // across the crease, along the world's x axis
};

struct RunCommand
{
    static constexpr Role Sender = Role::Striker;

    BattingButton button = BattingButton::kButtonStartRunning;
};

// One finished step of setting up a delivery, with the value that belongs to that step.
struct DeliveryCommand
{
    static constexpr Role Sender = Role::Bowler;

    BowlerDeliveryState          step = BowlerDeliveryState::kNone;
    Vector2                      pitchPoint{ 0, 0 };
    Defines::BowlingDeliveryType type     = Defines::BowlingDeliveryType::kStraight;
    float                        movement = 0;
    float                        speedBar = 0;
};

struct BowlingSideCommand
{
    static constexpr Role Sender = Role::Bowler;

    BowlingSide side{};
};

struct NewBallCommand
{
    static constexpr Role Sender = Role::Bowler;
};

// The batting player is ready, so the computer may bowl.
struct ContinueCommand
{
    static constexpr Role Sender = Role::Striker;
};

struct FieldCommand
{
    static constexpr Role Sender = Role::Field;

    FieldSetting field;
};

// Players are named by their place in the eleven.
struct SelectBatsmanCommand
{
    static constexpr Role Sender = Role::Striker;

    int place = 0;
};

struct SelectBowlerCommand
{
    static constexpr Role Sender = Role::Field;

    int place = 0;
};

struct DeclareCommand
{
    static constexpr Role Sender = Role::Striker;
};

// Sent in the interval by the side that has just been fielding.
struct FollowOnCommand
{
    static constexpr Role Sender = Role::Field;

    bool isEnforced = false;
};

using Command =
    std::variant<ShotCommand, StepCommand, RunCommand, DeliveryCommand, BowlingSideCommand, NewBallCommand, ContinueCommand,
                 FieldCommand, SelectBatsmanCommand, SelectBowlerCommand, DeclareCommand, FollowOnCommand>;

// The only way for players to influence a match. Controls, scripts and peers may push commands at any time; the controller
// applies them at the start of the next fixed step, so that the frame rate changes nothing.
class CommandQueue
{
public:
    void Push(Command command, Driver from = Driver::Local) { m_Pending.push_back({ std::move(command), from }); }

    // Each kind of command has one handler. It checks the whole command, and returns false without changing anything to refuse
    // it.
    template <class Owner, class Kind>
    void SetHandler(Owner* owner, bool (Owner::*handle)(const Kind&))
    {
        m_Handlers[Command(Kind{}).index()] = [target = Handle<Owner>(owner), handle](const Command& command) {
            return target && (target.Get()->*handle)(std::get<Kind>(command));
        };
    }

    template <class Kind>
    void SetHandler(std::function<bool(const Kind&)> handle)  // for an owner that lives as long as the queue
    {
        m_Handlers[Command(Kind{}).index()] = [handle](const Command& command) { return handle(std::get<Kind>(command)); };
    }

    // Applies the commands in the order of their arrival. A command is dropped if it doesn't come from the driver of its role.
    void Apply(const Drivers& drivers);

    // Called for each command that was carried out, with its sender. Online play forwards the local ones.
    std::function<void(const Command&, Driver from)> onAccepted;

private:
    struct Pending
    {
        Command command;
        Driver  from;
    };

    std::vector<Pending>                                                          m_Pending;
    std::array<std::function<bool(const Command&)>, std::variant_size_v<Command>> m_Handlers;
};
