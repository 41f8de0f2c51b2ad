#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <cstdint>

class RankedCard;
struct RankedPlayerDatum;

// Shows an injured player, and counts down the time until he can play again.
class InjuredPlayersView : public AbstractAnimatableResuableUI
{
    REFLECTED(InjuredPlayersView);

public:
    static void        Open(const RankedPlayerDatum& card, std::int64_t seconds);
    static std::string GetTimeText(std::int64_t seconds);

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    void UpdateTimer();

    Handle<RankedCard> m_RankedPlayerCard;
    Handle<Text>       m_DescriptionText;
    std::int64_t       m_TimeRemaining = 0;
};
