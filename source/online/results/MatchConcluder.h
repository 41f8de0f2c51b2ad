#pragma once

#include "online/results/MatchVerdict.h"
#include "online/tours/Stakes.h"

#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

#include <functional>

class GamePlayController;
struct RoomEvent;
struct Settlement;

// The result and rewards of a finished match, for the result screen.
struct OnlineSummary
{
    OnlineOutcome outcome;
    OnlineReward  reward;
    OnlineStake   stake;
    int           leagueScore    = 0;
    bool          isLeagueClosed = false;  // since the match began, so it has brought none of the promised points
    bool          isJudged       = true;   // false: the server hasn't decided yet, and the reward comes later
};

// Pays the rewards once, and reports the result to the leaderboards. None if the match was already settled.
std::optional<OnlineSummary> SettleOnlineMatch(const OnlineStake& stake, const OnlineOutcome& outcome);
// For matches whose end or verdict this device has missed. Those that are still in progress stay open. The callback is for
// the one to which this device could have returned: if that has ended too, it no longer waits for him.
void                         SettleLeftMatches(const std::function<void()>& onWaitingMatchEnded = {});

// Ends an online match for this player. Every device reports how the match has ended, and the server decides; only its verdict
// is paid, because a device that was disconnected can't know how the others saw the end. If the server doesn't answer, this
// device's own result is shown, and the stake stays open until the verdict arrives: on this screen, or later in the multiplayer
// home.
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
    void OnBoundary(int runs);
    void ReportScore();
    void FofeitGame();         // the player gives up
    void ShowGratification();  // after the last scene, or when a side has given up
    void ShowProgress();       // while the result is awaited
    void AskForVerdict();
    bool GetIsAnybodyAway(float seconds);
    void Conclude();
    void KeepFigures();

    enum class Step { Play, Wait, Shown, Settled };

    Handle<GamePlayController>   m_Play;
    bool                         m_HasBegunInLeague = false;
    OnlineOutcome                m_Local;  // the result on this device
    std::string                  m_Claim;  // the same in the server's format; empty before the end
    std::optional<OnlineOutcome> m_Verdict;
    Step                         m_Step         = Step::Play;
    float                        m_SecondsLeft  = 0;  // until the result is shown without the verdict
    float                        m_SecondsToAsk = 0;
    float                        m_AwaySeconds  = 0;  // without a line, since the end
    float                        m_LongestSix   = 0;
    std::string_view             m_Progress;                  // what the player reads until the result is shown
    bool                         m_IsForfeitUnheard = false;  // the line was away, so the others couldn't be told
};
