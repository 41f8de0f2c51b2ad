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
};

// Pays what the match was about, once, and tells the boards. None if it was settled before.
std::optional<OnlineSummary> SettleOnlineMatch(const OnlineStake& stake, const OnlineOutcome& outcome);
// For matches whose verdict came too late for this device, or whose end it hasn't seen. Nothing happens while one is still being played.
void                         SettleLeftMatches();

// Ends an online match for this player. The server judges by what all devices say; if it stays silent for ten seconds, the match counts
// as it ended here.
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

    Handle<GamePlayController>   m_Play;
    OnlineOutcome                m_Local;  // as it ended on this device
    std::string                  m_Claim;  // the same, for the server; empty before the end
    std::optional<OnlineOutcome> m_Verdict;
    float                        m_SecondsLeft  = -1;  // for the server's verdict; below 0: nobody waits for it
    float                        m_SecondsToAsk = 0;
    float                        m_AwaySeconds  = 0;  // since the end
    float                        m_LongestSix   = 0;
    bool                         m_IsConcluded  = false;
};
