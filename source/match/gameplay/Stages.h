#pragma once

#include "engine/Handle.h"
#include "engine/time/Routine.h"

#include <functional>
#include <memory>
#include <vector>

// Lets the match continue after something for which it waits. Only the first call on any of its copies counts. After the match
// has moved on by itself (a restart), a call does nothing. Call it from anywhere: play continues before the next frame is
// drawn.
class Resume
{
public:
    void operator()() const { *m_IsCalled = true; }
    bool GetIsCalled() const { return *m_IsCalled; }

private:
    std::shared_ptr<bool> m_IsCalled = std::make_shared<bool>(false);
};

// Waits until `resume` is called, or until `owner`, which should have called it, is destroyed.
Routine WaitFor(Resume resume, Handle<Object> owner);

// The points at which steps can hold up the match, in their order.
enum class Stage {
    // The opening. A resumed match has only Entry.
    Entry,
    Details,
    Toss,
    Elevens,

    // The end of a ball
    Dead,       // before the umpires signal
    Decision,   // after the signals: reviews and the third umpire, which may change the outcome
    Agreement,  // online, all devices settle on one outcome
    Revive,     // only after a dismissal: the last chance to undo it
    Score,      // the ball is scored and saved
    Show,       // after its scenes and its replay

    // Stoppages
    Statistics,  // before a score card: graphs and hawk-eye. See MatchFlow::GetScoreCardEvent.
    Interval,    // after a score card: adverts
    InningsEnd,  // before the sides change over
    MatchEnd,    // rewards are paid, and the celebration is over; the result screen comes next

    Arm  // the actors are on their marks; input begins next
};

// Lets code of higher folders add steps to the stages. A stage without steps takes no time.
class Stages
{
public:
    using Step = std::function<void(Resume)>;

    // Steps with a lower order come first, equal ones in the order in which they were added. A step with nothing to do must
    // resume at once.
    void Add(Stage stage, Object& owner, Step step, int order = 0);

    Routine Run(Stage stage);

private:
    struct Entry
    {
        Stage          stage;
        int            order;
        Handle<Object> owner;
        Step           step;
    };

    std::vector<Entry> m_Entries;
};
