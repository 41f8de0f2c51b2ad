#pragma once

#include "match/gameplay/Stages.h"
#include "presentation/screens/MatchScreen.h"

#include <optional>

class PlayerPortrait;
class RewardList;
class Text;
struct Settlement;

// The end of one of the legend's innings: the rewards, or how much was missing, and a button to try again.
class UILegendaryResultScreen : public MatchScreen
{
    REFLECTED(UILegendaryResultScreen);

public:
    void OnContinueClick();  // to the list of matches
    void RetryButtonClick();
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void Fill(MatchInfo& match) override;

private:
    void    SetInfo(const MatchInfo& match, const Settlement& settlement);
    Routine OnMatchComplete();  // the sound, then the buttons

    Handle<PlayerPortrait> m_Hero;
    Handle<Text>           m_TextTitle;
    Handle<Text>           m_TextInfo;
    Handle<Text>           m_WinBannerText;  // "38(30)": runs and balls
    Handle<GameObject>     m_WinInfoPanel;
    Handle<GameObject>     m_LoseInfoPanel;
    Handle<Text>           m_AchievedScoreText;
    Handle<Text>           m_TargetScoreText;
    Handle<RewardList>     m_Rewards;
    Handle<Text>           m_WinLossText;
    Handle<GameObject>     m_TapToContinueObj;  // after a win
    Handle<GameObject>     m_Buttons;           // after a loss

    std::optional<Resume> m_Resume;  // set while the match waits for this screen; an advert comes next
    bool                  m_IsWon = false;
};
