#pragma once

#include "data/tables/LegendaryCampaign.h"
#include "match/gameplay/MatchMode.h"
#include "modes/legend/LegendProgress.h"

// A match of the legend's campaign: a chase of one innings from a given score. It ends when he is out.
class LegendMode : public MatchMode
{
public:
    LegendMode();

    ModeFeatures GetFeatures() const override;

    void       Join(GamePlayController& play) override;
    MatchSetup GetSetup(const MatchTerms& terms) const override;
    void       PrepareMatch(MatchInfo& match) override;
    void       PrepareRestart(MatchInfo& match) override;

    void                       ArrangeStrike(MatchInfo& match) const override;
    void                       OnBallScored(MatchInfo& match, const BallOutcome& ball) override;
    std::optional<ReviveOffer> GetReviveOffer(const MatchTerms& terms) const override;
    void                       OnRevived() override;

    bool ReportRestart(bool isAgreed) const override;
    bool ReportExit() const override;
    bool ReportRevive(const MatchInfo& match, const ReviveReport& report) const override;

    FinalResult Judge(const MatchInfo& match) const override;
    void        Settle(const MatchInfo& match, Settlement& settlement) override;
    void        SaveProgress(const MatchInfo& match, const Settlement& settlement) override;

private:
    LegendaryMatchProgression&       GetProgress();
    const LegendaryMatchProgression* FindProgress() const;  // null before the first attempt
    bool                             GetIsAdaptive() const;
    bool                             SkipFirstAdvert();
    void                             OnWon(Settlement& settlement);
    void                             OnLost(Settlement& settlement);

    const LegendaryMatchInfo     m_Scenario;  // a copy: a scene may read the tables again during the match
    LegendaryUserProgressionData m_Progress;
};
