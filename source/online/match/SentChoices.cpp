/*
 * Turns commands given on this device into room events, and events from other devices back into
 * commands. Received commands wait in one queue, and fields in a map by user, until Apply finds
 * that play here has reached them and that the sender owns the role at that moment. They then
 * enter the match as remote commands, which Send doesn't pass on. Sending and receiving share
 * m_KnownField, so a field that the other devices already have isn't sent again.
 */
#include "online/match/SentChoices.h"

#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "online/match/RoleOwners.h"
#include "online/session/MLManager.h"

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
constexpr int MostCommands = 32;  // of one player for a ball, as a protection against devices that send endless data

bool GetIsSelection(const Command& command)
{
    return std::holds_alternative<SelectBatsmanCommand>(command) || std::holds_alternative<SelectBowlerCommand>(command);
}

// Each step only contains the value that was decided in it.
Table ToTable(const DeliveryCommand& step)
{
    Table data{ { Params[0], static_cast<std::int32_t>(step.step) } };
    switch (step.step)
    {
    case BowlerDeliveryState::kAdjustPitchPointer:
        data.Set(Params[1], Protocol::Triple{ step.pitchPoint.x, step.pitchPoint.y, 0 });
        break;
    case BowlerDeliveryState::kSelectDeliveryType: data.Set(Params[2], static_cast<std::int32_t>(step.type)); break;
    case BowlerDeliveryState::kAdjustSwingOrSpin: data.Set(Params[3], step.movement); break;
    // The remaining steps carry the speed bar; Send has already held back kNone.
    default: data.Set(Params[4], step.speedBar);
    }
    return data;
}

std::optional<Command> ReadCommand(std::uint8_t code, const Table& data)
{
    // The first parameter depends on the event: the step of a delivery, the side of a side change,
    // or the place of a selected player.
    const std::int32_t first = data.Get<std::int32_t>(Params[0]);
    switch (code)
    {
    case kBowlingEvents:
    {
        const Protocol::Triple place = data.Get<Protocol::Triple>(Params[1]);
        return DeliveryCommand{ static_cast<BowlerDeliveryState>(first),
                                { place[0], place[1] },
                                static_cast<Defines::BowlingDeliveryType>(data.Get<std::int32_t>(Params[2])),
                                data.Get<float>(Params[3]),
                                data.Get<float>(Params[4]) };
    }
    case kBowlingSideChange: return BowlingSideCommand{ static_cast<BowlingSide>(first) };
    case kBatsmanSelection: return SelectBatsmanCommand{ first };
    case kBowlerSelection: return SelectBowlerCommand{ first };
    default: return std::nullopt;
    }
}
}

SentChoices::SentChoices(GamePlayController& play)
    : m_Play(&play)
{}

// Local commands are always passed on, remote ones never, as they would go back to where they came
// from. A FieldCommand is only a signal: SendField reads the field itself from the arrangement.
void SentChoices::Send(const Command& command, Driver from)
{
    const GamePlayController& play        = *m_Play.Get();
    EventChannel&             events      = MLManager::Instance().GetEvents();
    const bool                isSelection = GetIsSelection(command);
    // This comes before the check of the driver because each device must record the owners,
    // whoever has made the selection.
    if (isSelection)
        AssignOwners(*m_Play.Get()->GetMatchInfo(), MLManager::Instance().GetSeats());
    // The device that decides a ball also plays for the computer and sends its choices. Only the selection of the computer's
    // players happens on every device, with the same result.
    if (from != Driver::Local && (isSelection || from != Driver::Computer || !play.GetDrivers().resolvesBall))
        return;
    if (const auto* step = std::get_if<DeliveryCommand>(&command); step && step->step != BowlerDeliveryState::kNone)
        events.RaiseEvent(kBowlingEvents, ToTable(*step));
    else if (const auto* side = std::get_if<BowlingSideCommand>(&command))
        events.RaiseEvent(kBowlingSideChange, { { Params[0], static_cast<std::int32_t>(side->side) } });
    else if (const auto* batsman = std::get_if<SelectBatsmanCommand>(&command))
        events.RaiseEvent(kBatsmanSelection, { { Params[0], batsman->place } });
    else if (const auto* bowler = std::get_if<SelectBowlerCommand>(&command))
        events.RaiseEvent(kBowlerSelection, { { Params[0], bowler->place } });
    else if (std::holds_alternative<FieldCommand>(command))
        SendField();
}

void SentChoices::SendField()
{
    const PresetFieldingArrangement* field = m_Play.Get()->GetPresetFieldingArrangement();
    // A field that was received from another player is also in m_KnownField, so it isn't repeated
    // when the field later becomes this device's to set.
    if (!field || m_Play.Get()->GetDrivers().field == Driver::Remote || m_KnownField == field->GetField())
        return;
    m_KnownField = field->GetField();
    Protocol::IntList places;
    for (const FielderType place : m_KnownField->places)
        places.push_back(static_cast<std::int32_t>(place));
    MLManager::Instance().GetEvents().RaiseEvent(kFieldingData,
                                                 { { Params[0], static_cast<std::int32_t>(m_KnownField->mode) },
                                                   { Params[1], m_KnownField->type },
                                                   { Params[2], static_cast<std::int32_t>(m_KnownField->category) },
                                                   { Params[3], std::move(places) } });
}

bool SentChoices::Take(const SeatedPlayer& sender, const RoomEvent& event)
{
    // The payload must be a table: std::get throws for anything else.
    const Table& data = std::get<Table>(event.payload);
    if (event.code == kFieldingData)
    {
        TakeField(sender, data);
        return true;
    }
    const std::optional<Command> command = ReadCommand(event.code, data);
    // Only waiting commands count, so applied ones make room again. With 32 waiting, the sender's
    // next one is dropped, but the event still counts as handled.
    if (command && std::ranges::count(m_Commands, sender.user, &SentCommand::user) < MostCommands)
        m_Commands.push_back({ sender.user, *command });
    return command.has_value();
}

void SentChoices::TakeField(const SeatedPlayer& sender, const Table& data)
{
    const auto   places = data.Get<Protocol::IntList>(Params[3]);
    FieldSetting field{ .mode     = static_cast<PresetFieldingMode>(data.Get<std::int32_t>(Params[0])),
                        .type     = data.Get<std::int32_t>(Params[1]),
                        .category = static_cast<FieldingMode>(data.Get<std::int32_t>(Params[2])) };
    // A shorter list leaves the other places at their defaults, and surplus entries are ignored.
    // GetIsValid then judges the field as a whole.
    for (std::size_t i = 0; i < std::min(places.size(), field.places.size()); ++i)
        field.places[i] = static_cast<FielderType>(places[i]);
    // A newer field replaces the one still waiting from the same user; an invalid one leaves that
    // in place.
    if (GetIsValid(field))
        m_Fields[sender.user] = field;
}

bool SentChoices::GetHasSelections() const
{
    return std::ranges::any_of(m_Commands, [](const SentCommand& sent) { return GetIsSelection(sent.command); });
}

bool SentChoices::GetIsDue(const Command& command, BallStep step) const
{
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if (!match || m_Play.Get()->GetIsReplay())
        return false;
    // The toss makes the match again, so selections wait until then.
    const MatchFlow& flow       = m_Play.Get()->GetFlow();
    // The comparison relies on the order of the enumerators in Stoppage: those before Rain still
    // allow a selection.
    const bool       isChoosing = flow.GetIsInPlay() && flow.GetStoppage() < Stoppage::Rain;
    // A selection is due only while that player is missing, so one for a later wicket stays in the
    // queue until then.
    if (std::holds_alternative<SelectBatsmanCommand>(command))
        return !match->isBatsmanSelected && isChoosing;
    if (std::holds_alternative<SelectBowlerCommand>(command))
        return !match->isBowlerSelected && isChoosing;
    return step == BallStep::Armed;
}

bool SentChoices::GetIsOwner(const std::string& user, Role role) const
{
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if (!match)
        return false;
    const RoleOwners    owners = GetRoleOwners(*match, MLManager::Instance().GetSeats());
    const SeatedPlayer* owner  = owners.Get(role);
    // The decider's device also plays for the computer, so its user may send commands for a role
    // without an owner.
    owner                      = owner ? owner : owners.GetDecider();
    return owner && owner->user == user;
}

// The commands of each player are applied in order, but players don't wait for each other's. Selections don't wait for the choices
// for a ball either: if these come after the ball itself, they are never due.
void SentChoices::Apply(BallStep step)
{
    ApplyField(step);
    // A command is next if it is due and the first of its sender in its group, selections or the
    // rest. With a delivery step, a second step and a selection waiting from one user, the
    // selection may overtake both steps, but the second step can't overtake the first.
    const auto isNext = [&](const SentCommand& sent) {
        const auto isAlike = [&](const SentCommand& other) {
            return other.user == sent.user && GetIsSelection(other.command) == GetIsSelection(sent.command);
        };
        return GetIsDue(sent.command, step) && &*std::ranges::find_if(m_Commands, isAlike) == &sent;
    };
    // The search starts again each time, because erasing from the deque invalidates its iterators
    // and an applied command may change what is due.
    for (auto next = std::ranges::find_if(m_Commands, isNext); next != m_Commands.end();
         next      = std::ranges::find_if(m_Commands, isNext))
    {
        const SentCommand sent = std::move(*next);
        m_Commands.erase(next);
        const Role role = std::visit([](const auto& command) { return command.Sender; }, sent.command);
        // Ownership is checked now and not on arrival, since it can change between balls. A
        // command from anyone else is already out of the queue and is lost.
        if (!GetIsOwner(sent.user, role))
            continue;
        m_Play.Get()->GetCommands().Push(sent.command, Driver::Remote);
        // Several delivery steps can be applied in one call, while a change of side ends it just
        // as a selection does.
        if (!std::holds_alternative<DeliveryCommand>(sent.command))
            return;  // a selection must be carried out before the next command
    }
}

// The next over's bowler may have set his field before the last over has ended on this device.
void SentChoices::ApplyField(BallStep step)
{
    const GamePlayController&  play  = *m_Play.Get();
    PresetFieldingArrangement* field = play.GetPresetFieldingArrangement();
    if (m_Fields.empty() || !field || step == BallStep::Live || play.GetIsReplay() || play.GetDrivers().field != Driver::Remote)
        return;
    // Fields from users who don't own the field yet stay in the map for a later call.
    const auto sent = std::ranges::find_if(m_Fields, [this](const auto& one) { return GetIsOwner(one.first, Role::Field); });
    if (sent == m_Fields.end())
        return;
    // The copy must be made before the entry is erased, and m_KnownField is what SetField gets.
    m_KnownField = sent->second;
    m_Fields.erase(sent);
    field->SetField(*m_KnownField);
}
