#pragma once

#include "engine/Handle.h"
#include "engine/time/Routine.h"

#include <functional>
#include <memory>
#include <vector>

// Lets the match go on after something that it waits for. Only the first call of all its copies counts, and a call after the
// match has moved on by itself (a restart) does nothing. It may be called from anywhere: play goes on before the next frame is drawn.
class Resume
{
public:
    void operator()() const { *m_IsCalled = true; }
    bool GetIsCalled() const { return *m_IsCalled; }

private:
    std::shared_ptr<bool> m_IsCalled = std::make_shared<bool>(false);
};

// Until `resume` is called, or `owner` is destroyed and never will.
Routine WaitFor(Resume resume, Handle<Object> owner);

// The places at which a match can be held up, in the order in which it passes them.
enum class Stage {
    // The opening. A resumed match has only the first.
    Entry,
    Details,
    Toss,
    Elevens,

    // The end of a ball
    Dead,       // before the umpires signal
    Decision,   // after they have: reviews and the third umpire, which may change the outcome
    Agreement,  // peers settle on one outcome
    Revive,     // only when a batsman is out: the last chance to undo that
    Score,      // the ball is in the book, and saved
    Show,       // its scenes and its replay are over

    // Stoppages
    Statistics,  // before a score card: graphs and hawk-eye. See MatchFlow::GetScoreCardEvent.
    Interval,    // after a score card: adverts
    InningsEnd,  // before the sides change over
    MatchEnd,    // settled and celebrated; the result screen comes next

    Arm  // the actors are on their marks; input begins next
};

// Steps that higher folders hang on the stages. A stage without steps takes no time.
class Stages
{
public:
    using Step = std::function<void(Resume)>;

    // Lower orders come first, equal ones as they were added. A step that has nothing to do resumes at once.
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
