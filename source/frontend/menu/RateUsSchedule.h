#pragma once

#include <optional>

// Decides when the player is asked to rate the game: at most once a run, and never again after a rating. One object lives for
// one run; what it remembers between runs is in the preferences. Times are UTC ticks.
class RateUsSchedule
{
public:
    // True if the prompt is due; it then counts as shown.
    [[nodiscard]] bool CheckRateUsConditions(std::int64_t now);

private:
    bool GetIsDue(std::int64_t now, bool isFirstCheck) const;

    std::optional<std::int64_t> m_RunStart;
    bool                        m_IsSameDay  = true;
    bool                        m_IsSurfaced = false;
};

void OfferRatingIfDue();
