#pragma once

#include "online/results/MatchVerdict.h"
#include "online/tours/Stakes.h"

#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

class GamePlayController;
struct RoomEvent;
struct Settlement;

// A match that is over and paid, for the screen that shows it.
struct OnlineSummary
{
    OnlineOutcome outcome;
    OnlineReward  reward;
    OnlineStake   stake;
    int           leagueScore = 0;
    bool          isJudged    = true;  // false: the server hasn't yet, and the reward is still to come
};

// Pays what the match was about, once, and tells the boards. None if it was settled before.
std::optional<OnlineSummary> SettleOnlineMatch(const OnlineStake& stake, const OnlineOutcome& outcome);
// For matches whose verdict came too late for this device, or whose end it hasn't seen. Nothing happens while one is still being played.
void                         SettleLeftMatches();

// Ends an online match for this player. The server judges by what all devices say, and only its verdict is paid: a device whose line
// was away can't know how the others have seen the end. If the server stays silent, the result is shown as it was here, and the stake
// stays open until the verdict comes: to this screen, or later to the hub.
class MatchConcluder : public Component
{
    REFLECTED(MatchConcluder);

public:
    void Join(GamePlayController& play);

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnEvent(const RoomEvent& event);
    void OnMatchEnded(const Settlement& settlement);
    void OnBallPlayed();
    void ReportScore();
    void FofeitGame();         // the player gives up
    void ShowGratification();  // after the last scene of the match, or when a side has given up
    void AskForVerdict();
    bool GetIsAnybodyAway(float seconds);
    void Conclude();
    void ReportConclusion(const OnlineSummary& summary);

    enum class Step { Play, Wait, Shown, Settled };

    Handle<GamePlayController>   m_Play;
    OnlineOutcome                m_Local;  // as it ended on this device
    std::string                  m_Claim;  // the same, for the server; empty before the end
    std::optional<OnlineOutcome> m_Verdict;
    Step                         m_Step         = Step::Play;
    float                        m_SecondsLeft  = 0;  // for the verdict, until the result is shown without it
    float                        m_SecondsToAsk = 0;
    float                        m_AwaySeconds  = 0;  // since the end
    float                        m_LongestSix   = 0;
};
