#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <cstdint>

class RankedCard;
struct RankedPlayerDatum;

// Who is hurt, and for how long. The time runs while one looks.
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
