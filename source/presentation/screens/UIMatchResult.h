#pragma once

#include "core/defines/ItemAttributes.h"
#include "presentation/screens/MatchScreen.h"

#include <vector>

class CaptionView;
class Crest;
class InningsCards;
class Text;
struct Settlement;

// The end of a match: the winner and the player's rewards. After it the match is over for good.
class UIMatchResult : public MatchScreen
{
    REFLECTED(UIMatchResult);

public:
    void OnGetRewardClick();
    void OnNextButton();  // leaves the match

protected:
    void Fill(MatchInfo& match) override;

private:
    void ShowVerdict(const MatchInfo& match, const Settlement& settlement);

    Handle<GameObject>          m_Celebration;  // shown after a win
    Handle<GameObject>          m_Trophy;
    Handle<Crest>               m_WinnerCrest;
    Handle<CaptionView>         m_BestPlayer;
    Handle<Text>                m_MatchStatus;  // "YOU WON"
    Handle<Text>                m_MatchResult;  // "INDIA WON BY 7 WICKETS"
    Handle<InningsCards>        m_Innings;
    Handle<GameObject>          getRewardButton;
    Handle<GameObject>          nextBtn;   // appears when the rewards are collected
    Handle<GameObject>          m_Wallet;  // appears when the rewards are collected
    std::vector<ItemAttributes> rewardsList_;
};
