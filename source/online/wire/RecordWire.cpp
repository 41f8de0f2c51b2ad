/*
 * Turns the decisions of a ball into event tables and back. The list in GetKinds ties each C++
 * type to its event code, its state, and functions that write and read it as JSON; Pack searches
 * it by type, Unpack by the name that was sent. Whatever arrives goes through ReadSent, which
 * checks the text, the enumerations and then the ranges before a value is handed on. The outcome
 * of a ball takes the same path without the list. GetFingerprint hashes the layout of all these
 * records.
 */
#include "online/wire/RecordWire.h"

#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/reflection/Json.h"
#include "match/ball/BallContact.h"
#include "match/batting/Running.h"
#include "match/batting/StrokePlay.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldingRecords.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/MatchInfo.h"
#include "online/wire/MLEventCodes.h"

#include <cmath>
#include <set>

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
// Pack and Unpack share these keys: "RA" holds the seconds as a float, "RB" the name of the kind,
// and "RC" the decision as JSON.
constexpr const char* Stamp    = Params[0];
constexpr const char* KindName = Params[1];
constexpr const char* Decision = Params[2];

constexpr std::size_t MostPlayers   = 11;
constexpr float       FarthestPlace = 1000;  // metres; also the limit for all other numbers
constexpr int         MostRuns      = 7;

bool GetIsSane(float number)
{
    // NaN and infinity fail here, and the limit itself is excluded on both sides: 999.5 passes,
    // -1000 doesn't.
    return std::isfinite(number) && std::abs(number) < FarthestPlace;
}
bool GetIsSane(Vector3 place)
{
    return GetIsSane(place.x) && GetIsSane(place.y) && GetIsSane(place.z);
}
bool GetIsSane(const Gathering& gathering)
{
    return GetIsSane(gathering.start) && GetIsSane(gathering.facing) && GetIsSane(gathering.startTime) &&
           GetIsSane(gathering.takeTime) && GetIsSane(gathering.take.reach) && GetIsSane(gathering.take.seconds);
}

// Whether each enumeration has a valid value. Others would read beyond the end of tables.
bool GetAreNamed(const Type& type, const void* value)
{
    switch (type.GetKind())
    {
    case Type::Kind::Enumeration:
        // The number must equal a listed value, so one in a gap between two of them fails just
        // like one beyond the last.
        return std::ranges::count(type.GetEnumValues(), type.ReadInteger(value), &EnumValue::value) > 0;
    case Type::Kind::Optional:
    {
        const void* inner = type.GetOptional().get(value);
        return !inner || GetAreNamed(*type.GetOptional().value, inner);
    }
    case Type::Kind::List:
        for (std::size_t i = 0; i < type.GetList().count(value); ++i)
            if (!GetAreNamed(*type.GetList().element, type.GetList().at(const_cast<void*>(value), i)))
                return false;
        return true;
    case Type::Kind::Record:
        return std::ranges::all_of(type.GetFields(),
                                   [value](const Field& field) { return GetAreNamed(*field.type, field.In(value)); });
    // Other kinds pass, since the ranges of numbers are the task of GetIsPossible.
    default: return true;
    }
}

// Whether this decision is possible in a match. The other device may send anything.
template <class T>
bool GetIsPossible(const T&)
{
    // Types without an overload below end up here and need only valid enumerations. A new overload
    // must stand above ReadSent: declared later, it wouldn't be found there, and this template
    // would be used without any error.
    return true;
}
bool GetIsPossible(const BowledBall& ball)
{
    // NaN fails the plain comparisons too, so speedBar and timeScale need no GetIsSane. A
    // timeScale of 1 passes, 0.1 doesn't.
    return GetIsSane(ball.ball.pitchPoint.x) && GetIsSane(ball.ball.pitchPoint.y) && GetIsSane(ball.ball.movement) &&
           ball.ball.speedBar >= 0 && ball.ball.speedBar <= 1 && ball.timeScale > 0.1f && ball.timeScale <= 1;
}
bool GetIsPossible(const BallContact& contact)
{
    return GetIsSane(contact.place) && GetIsSane(contact.velocity) && GetIsSane(contact.stepLeft) && GetIsSane(contact.onBat) &&
           GetIsSane(contact.onPad);
}
bool GetIsPossible(const StepCommand& step)
{
    return GetIsSane(step.metres);
}
bool GetIsPossible(const StrokePlay& stroke)
{
    return GetIsSane(stroke.shot.degrees) && GetIsSane(stroke.shot.power) && GetIsSane(stroke.startSeconds) &&
           GetIsSane(stroke.beside) && GetIsSane(stroke.batSize) && stroke.pace.GetTotal() > 0 &&
           GetIsSane(stroke.pace.GetTotal());
}
bool GetIsPossible(const ChasePlan& plan)
{
    const bool areSupports = std::ranges::all_of(plan.supports, [](const ChasePlan::Support& support) {
        return support.player < MostPlayers && GetIsSane(support.place);
    });
    // Players are indices from 0 to 10. The taker and the miss are optional and are checked only
    // if present; an empty list of supports is valid.
    return areSupports && plan.supports.size() < MostPlayers && (!plan.taker || *plan.taker < MostPlayers) &&
           GetIsSane(plan.gathering) && (!plan.miss || (plan.miss->player < MostPlayers && GetIsSane(plan.miss->attempt)));
}
bool GetIsPossible(const KeepersTake& take)
{
    return !take.gathering || GetIsSane(*take.gathering);
}
bool GetIsPossible(const RunDecision& run)
{
    return run.runs >= 0 && run.runs <= MostRuns;
}
bool GetIsPossible(const BallOutcome& outcome)
{
    // Values between kNone and kBowled are no ways out, so this depends on the order of
    // BattingStatus. There is no upper limit here because GetAreNamed has already refused unlisted
    // values.
    const bool isWayOut = outcome.outEvent == BattingStatus::kNone || outcome.outEvent >= BattingStatus::kBowled;
    return isWayOut && outcome.runs >= 0 && outcome.runs <= MostRuns;
}
bool GetIsPossible(const RoleValues& values)
{
    const auto isPart = [](float value) { return value >= 0 && value <= 1; };
    return isPart(values.cutScenes) && isPart(values.bowler) && isPart(values.ball) && isPart(values.keeper) &&
           isPart(values.replay) && isPart(values.batsman) && std::ranges::all_of(values.fielders, isPart);
}

template <class T>
std::optional<T> ReadSent(const Table& data, const char* key)
{
    const Type&        type = Type::Of<T>();
    const std::string* text = data.Find<std::string>(key);
    T                  value;
    const TextProblems problems = text ? ReadJson(*text, value) : TextProblems();
    // The order matters: each check runs only if those before it passed, so the value isn't looked
    // at unless ReadJson has filled it without problems. The first failure is the one that is
    // logged.
    const std::string  why      = !text                        ? "it is missing"
                                  : !problems.empty()          ? ToText(problems, "it")
                                  : !GetAreNamed(type, &value) ? "one of its values has no name"
                                  : !GetIsPossible(value)      ? "no match could have decided it"
                                                               : "";
    if (why.empty())
        return value;
    Log::Warning("Another player's " + type.GetName() + " is left out: " + why);
    return {};
}

struct Kind
{
    std::uint8_t   code;
    // With kNone, Pack sends no state at all.
    MLInGameStates state;
    std::string    name;

    std::type_index id;
    std::string (*write)(const std::any&);
    // An empty result means that ReadSent refused the value.
    std::any (*read)(const Table&);
};

template <class T>
Kind MakeKind(std::uint8_t code, MLInGameStates state = MLInGameStates::kNone)
{
    // The lambdas capture nothing and so convert to the plain function pointers of Kind, which
    // lets kinds of different types share one list.
    return { code,
             state,
             Type::Of<T>().GetName(),
             typeid(T),
             [](const std::any& value) { return WriteJson(std::any_cast<const T&>(value), JsonLayout::Values); },
             [](const Table& data) {
                 const std::optional<T> value = ReadSent<T>(data, Decision);
                 return value ? std::any(*value) : std::any();
             } };
}

const std::vector<Kind>& GetKinds()
{
    using enum MLInGameStates;
    // Several kinds share a code, such as RunCommand and RunDecision, and only the name tells them
    // apart. The order of the rows goes into the fingerprint, so moving one also separates games.
    // In this function a plain kKeeperEdgeParams would be the state, 5; the qualified one is the
    // event code, 31.
    static const std::vector kinds{
        MakeKind<BowledBall>(kClientInGameStateSync, kBowlingStarted),
        MakeKind<StepCommand>(kBatsmanMovement),
        MakeKind<StrokePlay>(kClientInGameStateSync, kBatsmanAnimPlayed),
        MakeKind<BallContact>(kClientInGameStateSync, kBatsmanShot),
        MakeKind<BallPassed>(MLEventCodes::kKeeperEdgeParams),
        MakeKind<RunCommand>(kBatsmanRBW),
        MakeKind<RunDecision>(kBatsmanRBW),
        MakeKind<ChasePlan>(kBallCollectionParams),
        MakeKind<CatchAttempt>(kBallCollectionParams),
        MakeKind<ThrowPlan>(kBallCollectionParams),
        MakeKind<ThrowTaken>(kBallCollectionParams),
        MakeKind<KeepersTake>(kKeeperBallCollectionParams),
        MakeKind<StumpingChance>(kKeeperBallCollectionParams),
    };
    return kinds;
}

// A text with everything that must be equal on both devices: names, types and order of the fields, and the values of
// enumerations.
void Describe(const Type& type, std::set<const Type*>& known, std::string& text)
{
    text += type.GetName();
    if (type.GetKind() == Type::Kind::Integer || type.GetKind() == Type::Kind::Real || type.GetKind() == Type::Kind::List)
        text += std::to_string(type.GetSize());
    // A type that was already described adds just its name. It is entered before its fields are
    // visited, so a type that contains itself doesn't recurse forever.
    if (!known.insert(&type).second)
        return;
    for (const EnumValue& value : type.GetEnumValues())
        text += value.name + "=" + std::to_string(value.value) + ",";
    for (const Field& field : type.GetFields())
    {
        text += field.name + ":";
        Describe(*field.type, known, text);
    }
    for (const Type* inner : { type.GetList().element, type.GetMap().key, type.GetMap().value, type.GetOptional().value })
        if (inner)
            Describe(*inner, known, text);
}

std::uint8_t GetCode(const Kind& kind, const std::any& value)
{
    // The cast gives null for other types, which keep their listed code. A contact with the bat
    // stays 33, while pad, body and stumps become 24, 23 and 25; Pack still adds the state
    // kBatsmanShot to all of them.
    const BallContact* contact = std::any_cast<BallContact>(&value);
    if (!contact || contact->kind == BallContact::Kind::Bat)
        return kind.code;
    return contact->kind == BallContact::Kind::Pad    ? kPadHitParams
           : contact->kind == BallContact::Kind::Body ? kBodyHitParams
                                                      : kStumpHitParams;
}
}

std::optional<RecordWire::Message> RecordWire::Pack(const ReplayEntry& entry)
{
    const auto kind = std::ranges::find(GetKinds(), std::type_index(entry.value.type()), &Kind::id);
    if (kind == GetKinds().end())
    {
        const Type* type = Type::Find(std::type_index(entry.value.type()));
        Log::Error("The other devices don't hear of a decision: " + (type ? type->GetName() : "its type") +
                   " isn't listed in RecordWire.cpp, or not in ReplayEntries.cpp.");
        return {};
    }
    // The seconds are narrowed to float because Unpack looks for exactly that type.
    Message message{
        GetCode(*kind, entry.value),
        { { Stamp, static_cast<float>(entry.seconds) }, { KindName, kind->name }, { Decision, kind->write(entry.value) } }
    };
    if (kind->state != MLInGameStates::kNone)
        message.data.Set(RAISE_EVENT_INGAME_STATE, static_cast<std::int32_t>(kind->state));
    return message;
}

std::optional<ReplayEntry> RecordWire::Unpack(const Table& data)
{
    const std::string* name    = data.Find<std::string>(KindName);
    const float*       seconds = data.Find<float>(Stamp);
    // The event's code plays no part here. A table without a known name or a sane time is taken
    // for another event and gives none without a warning.
    const auto         kind    = name ? std::ranges::find(GetKinds(), *name, &Kind::name) : GetKinds().end();
    if (kind == GetKinds().end() || !seconds || !GetIsSane(*seconds))
        return {};
    std::any value = kind->read(data);
    return value.has_value() ? std::optional(ReplayEntry{ *seconds, std::move(value) }) : std::nullopt;
}

Table RecordWire::PackOutcome(const Outcome& outcome)
{
    return { { Params[0], WriteJson(outcome.first, JsonLayout::Values) },
             { Params[1], WriteJson(outcome.second, JsonLayout::Values) } };
}

std::string RecordWire::GetFingerprint()
{
    static const std::string fingerprint = [] {
        // Raise it if games with equal records can't play together for another reason: they go other ways into a match, say.
        constexpr int         Version = 2;
        std::set<const Type*> known;
        std::string           text = std::to_string(Version);
        for (const Kind& kind : GetKinds())
            Describe(TypeOf(kind.id), known, text);
        // These records are sent too but aren't in GetKinds, so they must be added by hand.
        for (const Type* type : { &Type::Of<BallOutcome>(), &Type::Of<RoleValues>(), &Type::Of<InGameDataPrefs>() })
            Describe(*type, known, text);
        return ToBase64(Crypto::Sha256(AsBytes(text)));
    }();
    return fingerprint;
}

bool RecordWire::GetAreNamed(const InGameDataPrefs& match)
{
    // Without the leading colons, the name would find only this function and not the one with two
    // parameters above.
    return ::GetAreNamed(Type::Of<InGameDataPrefs>(), &match);
}

std::optional<RoleValues> RecordWire::ReadLuck(const Table& data, const char* key)
{
    return ReadSent<RoleValues>(data, key);
}

std::optional<RecordWire::Outcome> RecordWire::UnpackOutcome(const Table& data)
{
    // Both parts are read before the decision, so each bad one is logged. One alone isn't enough:
    // the outcome counts only together with the next ball's values.
    const auto ball = ReadSent<BallOutcome>(data, Params[0]);
    const auto next = ReadSent<RoleValues>(data, Params[1]);
    return ball && next ? std::optional(Outcome(*ball, *next)) : std::nullopt;
}
