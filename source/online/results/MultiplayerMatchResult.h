#pragma once

#include "online/results/MatchConcluder.h"
#include "ui/SceneParts.h"
#include "ui/framework/AbstractResuableUI.h"

class TeamSign;
struct SeatedPlayer;

// The result screen of an online match: the winner and the rewards. They are already paid, or the screen says that they will
// be.
class MultiplayerMatchResult : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerMatchResult);

public:
    void UpdateView(const OnlineSummary& summary);

protected:
    void OnHardwareBackClick() override { OnNextButtonClick(); }
    void OnNextButtonClick();

    void SetResult(std::string_view words) { SetWords(m_UserResultText, words); }
    void SetRewardLine(std::string_view words);  // above the rewards

    virtual void                OnClickReport();
    virtual const SeatedPlayer* FindReported() const;  // the player who can be reported

private:
    struct Gain
    {
        const char* icon;
        std::string amount;
        const char* note;
    };

    static std::vector<Gain> ListGains(const OnlineSummary& summary);

    void ShowSides();
    void ShowGains(const std::vector<Gain>& gains);
    void OnSubmitReport();

    Handle<Text>                    m_UserResultText;
    Handle<Text>                    m_ResultLine;  // "LANTERNS WON BY 7 RUNS", or who has given up
    Handle<GameObject>              m_Celebration;
    Handle<TeamSign>                m_UserSign;
    Handle<TeamSign>                m_OpponentSign;
    Handle<Text>                    m_UserPlayers;
    Handle<Text>                    m_OpponentPlayers;
    Handle<Text>                    m_UserScore;
    Handle<Text>                    m_OpponentScore;
    Handle<GameObject>              m_RewardText;
    Handle<GameObject>              m_RewardIsToCome;
    std::vector<Handle<GameObject>> m_Gains;  // one for each kind of reward
    Handle<GameObject>              m_ReportButton;

    bool canReportOpponent = true;
};
