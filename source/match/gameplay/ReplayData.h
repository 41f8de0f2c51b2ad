#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/Random.h"
#include "match/gameplay/BallOutcome.h"

#include <any>
#include <array>
#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

class MatchInfo;

// All random values of one ball, from 0 to 1, one for each role. They are drawn before the actors are reset, received from a
// peer, or restored for a replay. No other random values may be drawn during a ball.
struct RoleValues
{
    float                 cutScenes = 0;
    float                 bowler    = 0;
    float                 ball      = 0;
    float                 keeper    = 0;
    float                 replay    = 0;
    float                 batsman   = 0;
    std::array<float, 10> fielders{};  // the nine fielders, and the bowler as a fielder
};

RoleValues createRandomisers(Random& random);

// For a role that needs more than one draw: the same value and purpose always give the same stream.
Random MakeRoleStream(float roleValue, int purpose = 0);

// One decision: any plain struct, declared in the folder of the actor that applies it.
struct ReplayEntry
{
    double   seconds = -1;  // of game time since the run-up began; -1 for anything before it
    std::any value;
};

// The record of one ball: enough to play it again, here or on another device.
struct ReplayData
{
    RoleValues                       values;
    std::shared_ptr<const MatchInfo> book;  // at the run-up: batsmen, bowler, field and the ball's age. Null in nets.
    std::vector<ReplayEntry>         entries;
    BallOutcome                      outcome;  // when the ball died; with the final decision once it is scored

    // The first entry of a kind, or null.
    template <class Kind>
    const Kind* Find() const
    {
        for (const ReplayEntry& entry : entries)
            if (const Kind* found = std::any_cast<Kind>(&entry.value))
                return found;
        return nullptr;
    }
};

// Records the ball in play, or plays a record back. An actor can add a decision in two ways:
//
// - Something that happens at a moment of its own (a press, a contact): SetApplier once, then Commit. In playback Commit does
//   nothing, and the applier is called when the recorded moment has passed.
// - A choice at a point that playback reaches by itself (a chase plan, a throw): Decide.
class BallRecorder
{
public:
    template <class Owner, class Kind>
    void SetApplier(Owner* owner, void (Owner::*apply)(const Kind&))
    {
        m_Appliers[typeid(Kind)] = [target = Handle<Owner>(owner), apply](const std::any& value) {
            if (target)
                (target.Get()->*apply)(std::any_cast<const Kind&>(value));
        };
    }

    // Records the entry and applies it at once.
    template <class Kind>
    void Commit(Kind entry)
    {
        if (!m_IsPlayback)
            Apply(Record(std::move(entry)));
    }

    // Live: calls `choose` and records its result. In playback: the next recorded entry of that kind, if there is one.
    template <class Choose>
    auto Decide(Choose choose)
    {
        using Kind = decltype(choose());
        if (const std::any* recorded = m_IsPlayback ? TakeNext(typeid(Kind)) : nullptr)
            return std::any_cast<Kind>(*recorded);
        Kind chosen = choose();
        if (!m_IsPlayback)
            Record(chosen);
        return chosen;
    }

    const ReplayData& GetRecord() const { return m_Record; }
    const RoleValues& GetValues() const { return m_Record.values; }
    double            GetSeconds() const { return m_Seconds; }  // of game time since the run-up; -1 before it
    float             GetSecondsSinceRelease() const;           // game time; 0 until then

    // Online play sends what is recorded here, and adds what the resolving device has sent.
    Listeners<const ReplayEntry&> onRecorded;
    void                          Receive(ReplayEntry entry) { m_Record.entries.push_back(std::move(entry)); }

    // For GamePlayController
    void Begin(ReplayData record, bool isPlayback);
    void OnRunUp(const MatchInfo* book);
    void OnRelease() { m_ReleaseSeconds = m_Seconds; }
    void SetOutcome(const BallOutcome& outcome) { m_Record.outcome = outcome; }
    void Step();  // at the start of each fixed step, after the commands

private:
    std::any        Record(std::any value);
    void            Apply(const std::any& value);
    const std::any* TakeNext(std::type_index kind);

    std::unordered_map<std::type_index, std::function<void(const std::any&)>> m_Appliers;
    std::unordered_map<std::type_index, std::size_t>                          m_NextOfKind;  // where TakeNext searches on

    ReplayData  m_Record;
    std::size_t m_NextTimed      = 0;
    double      m_Seconds        = -1;  // since the run-up, at the end of the latest step
    double      m_ReleaseSeconds = -1;
    double      m_RunUpAt        = 0;  // by the game's clock
    bool        m_IsPlayback     = false;
};
