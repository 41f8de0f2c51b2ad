#pragma once

#include <cstdint>
#include <optional>

// Decides when the player is asked to rate the game: at most once in a run, and never again after a rating. Create one object
// for each run; the preferences keep what is needed between runs. Times are UTC ticks.
class RateUsSchedule
{
public:
    // Call it on every visit to the home screen. True if the player should be asked now, which is then counted. Without `canAsk`
    // he is asked on a later visit.
    [[nodiscard]] bool CheckRateUsConditions(std::int64_t now, bool canAsk = true);

private:
    bool GetIsDue(std::int64_t now, bool isFirstCheck) const;

    std::optional<std::int64_t> m_RunStart;
    bool                        m_IsSameDay  = true;
    bool                        m_IsDue      = false;
    bool                        m_IsSurfaced = false;
};

void OfferRatingIfDue(bool canAsk);
