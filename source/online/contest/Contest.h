#pragma once

#include <cstdint>
#include <string>

class IUIStateMachine;

// The weekly contest: who has paid its entry plays matches of five overs, and those with the most wins get a pack.
// The welcome comes first, for those who haven't entered.
void OpenContest(IUIStateMachine& menu);

struct ContestTimes
{
    bool         isRunning = false;
    std::int64_t end       = 0;  // Unix seconds
    std::int64_t seconds   = 0;  // until then

    static ContestTimes Get();  // not running: the server names none
    std::string         GetWords() const;
};

enum class ContestEntry { Entered, HadEntered, TooLittleMP };
// Pays the fee, once.
ContestEntry EnterContest();
