#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class TeamSign;
class Text;

// The auction stands still: the user's squad in figures, and the ways to all that is known about it.
class AuctionPauseView : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionPauseView);

protected:
    void OnShow() override;

private:
    void OnRestart();
    void OnExit();

    Handle<TeamSign>          m_TeamSign;
    std::vector<Handle<Text>> m_Counts;          // batsmen, bowlers, all-rounders, keepers, all
    std::vector<Handle<Text>> m_OverseasCounts;  // the same
    Handle<Text>              m_RTMCountText;
    Handle<Text>              m_WalletBalanceText;
};
