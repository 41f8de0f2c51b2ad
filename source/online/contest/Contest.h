#pragma once

#include <cstdint>
#include <string>

class IUIStateMachine;

// The weekly contest: players pay an entry fee and play matches of five overs, and those with the most wins get a pack. Opens
// the welcome screen for players who haven't entered.
void OpenContest(IUIStateMachine& menu);

struct ContestTimes
{
    bool         isRunning = false;
    std::int64_t end       = 0;  // Unix seconds
    std::int64_t seconds   = 0;  // seconds until the end

    static ContestTimes Get();  // isn't running if the server names no contest
    std::string         GetWords() const;
};

enum class ContestEntry { Entered, HadEntered, TooLate, TooLittleMP };
// Pays the fee only once. The change is saved at once, so there is nothing to wait for.
ContestEntry EnterContest();
