#pragma once

#include "core/defines/ItemAttributes.h"
#include "match/gameplay/MatchMode.h"
#include "modes/challenges/ChallengeObjectiveTracker.h"

#include <vector>

// A match that the player takes over in the middle, until its objectives are reached or out of reach.
class ChallengeMode : public MatchMode
{
public:
    ChallengeMode();

    const ChallengeData&             GetChallenge() const { return m_Challenge; }
    const ChallengeObjectiveTracker& GetTracker() const { return m_Tracker; }
    int                              GetStars() const { return m_Stars; }  // of this attempt, after the match

    // The first restart costs a video, further ones energy.
    bool GetIsRestartForVideo() const { return m_Progress.restarts == 0; }

    ModeFeatures GetFeatures() const override;
    MatchSetup   GetSetup(const MatchTerms& terms) const override;
    void         PrepareMatch(MatchInfo& match) override;
    void         PrepareRestart(MatchInfo& match) override;
    bool         AskForRestart() override;

    std::optional<ReviveOffer> GetReviveOffer(const MatchTerms&) const override { return {}; }

    void             OnBallScored(MatchInfo& match, const BallOutcome& ball) override;
    FinalResult      Judge(const MatchInfo& match) const override;
    void             Settle(const MatchInfo& match, Settlement& settlement) override;
    void             SaveProgress(const MatchInfo& match, const Settlement& settlement) override;
    Defines::SceneID GetSceneAfterMatch() const override { return Defines::SceneID::UI_CHALLENGE_MODE; }

private:
    const ChallengeData       m_Challenge;  // a copy: newer challenges may replace the table during the match
    const ChallengeMatchData  m_Start;
    ChallengeProgress         m_Progress;
    ChallengeObjectiveTracker m_Tracker;
    int                       m_Stars = 0;
};

// What a win with so many stars still earns: each star and the milestone are paid only once.
std::vector<ItemAttributes> GetChallengeRewards(const ChallengeData& challenge, int stars);

// Null in any other match.
ChallengeMode* FindChallengeMode();
