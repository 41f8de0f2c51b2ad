#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Control;
class TeamSign;
class Text;

// The pause screen of the auction: the figures of the user's squad, and buttons to all lists.
class AuctionPauseView : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionPauseView);

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void OnRestart();
    void OnExit();

    Handle<TeamSign>          m_TeamSign;
    std::vector<Handle<Text>> m_Counts;          // of batsmen, bowlers, all-rounders, keepers, and all together
    std::vector<Handle<Text>> m_OverseasCounts;  // the same
    Handle<Text>              m_RTMCountText;
    Handle<Text>              m_WalletBalanceText;
    Handle<Control>           m_ResumeButton;
};
