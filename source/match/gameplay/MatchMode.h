#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "match/bowling/BowlingPlan.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/Revive.h"

#include <functional>
#include <memory>
#include <optional>

class GamePlayController;
struct BallOutcome;
struct Drivers;
struct Settlement;

// What a mode leaves out of an ordinary match.
struct ModeFeatures
{
    bool hasBook          = true;  // false in nets: balls follow each other and nothing is scored
    bool isSaved          = true;
    bool hasToss          = true;  // with the match's details
    bool hasElevens       = true;  // shown before the first ball, also of a match that is gone on with
    bool hasReplays       = true;
    bool hasScenes        = true;  // any cut scenes
    bool hasWicketScenes  = true;  // and those of a milestone that a boundary brings
    bool hasPlayerScenes  = true;  // taking guard, boundaries in a row, field changes
    bool hasCaptions      = true;  // news, the banner on the outfield, players named in scenes; milestones always have theirs
    bool hasFillUpScenes  = true;
    bool hasTransitions   = true;
    bool hasDrinks        = true;
    bool hasOverEndGraphs = true;
    bool hasScoreCards    = true;
    bool hasResultScreen  = true;  // otherwise the mode shows its own in Stage::MatchEnd
    bool hasMatchRewards  = true;
    bool hasAutoPlay      = true;
    bool hasSelections    = true;   // otherwise batsmen and bowlers come in by themselves
    bool hasPause         = true;   // false in lessons, which stop play themselves
    bool isGuidedTour     = false;  // each ball that its player faces has a camera of its own
};

// What makes a kind of match different. This base class is the quick match; modes/ derives from it and registers.
class MatchMode
{
public:
    virtual ~MatchMode() = default;

    virtual ModeFeatures GetFeatures() const { return {}; }

    // The match scene starts: the place to add steps to stages and to listen to events.
    virtual void Join(GamePlayController&) {}

    // A new match: its laws and elevens, then whatever a scenario changes in the fresh book.
    virtual MatchSetup GetSetup(const GameManager& game) const { return GetMatchSetup(game); }
    virtual void       PrepareMatch(MatchInfo&) {}
    virtual void       PrepareRestart(MatchInfo&) {}  // the current innings has just been wiped

    // The player wants to pause. False refuses it, and the mode has told him why.
    virtual bool AskForPause() { return true; }

    // The player wants to begin anew. True if the mode names a price of its own, and restarts the match once it is paid.
    virtual bool AskForRestart() { return false; }

    virtual void                       AdjustDrivers(Drivers&) const {}
    virtual std::optional<PlannedBall> GetScriptedBall() const { return {}; }  // for a bowler whose driver is Scripted

    // The ball is in the book, which is saved next: the place for a strike rule or for counting objectives.
    virtual void OnBallScored(MatchInfo&, const BallOutcome&) {}

    virtual std::optional<ReviveOffer> GetReviveOffer(const GameManager& game) const { return GetUsualReviveOffer(game); }
    virtual void                       OnRevived(const GameManager&) { CountUsualRevive(); }

    // The analytics events of a mode that has its own. False: those of an ordinary match are sent.
    virtual bool ReportRestart(bool /*isAgreed*/) const { return false; }
    virtual bool ReportExit() const { return false; }
    virtual bool ReportRevive(const MatchInfo&, const ReviveReport&) const { return false; }

    // Anything but Undecided ends the match, also in the middle of an innings.
    virtual FinalResult Judge(const MatchInfo& match) const { return GetFinalResult(match); }

    // Records the mode's progress and may change the rewards, which are paid next.
    virtual void Settle(const MatchInfo&, Settlement&) {}

    virtual Defines::SceneID GetSceneAfterMatch() const { return Defines::SceneID::MAIN_MENU; }
};

// In the mode's source file: `const bool IsNetsRegistered = RegisterMatchMode(GameMode::NETS, std::make_unique<NetsMode>);`
bool RegisterMatchMode(Defines::GameMode mode, std::function<std::unique_ptr<MatchMode>()> make, bool isOnline = false);
std::unique_ptr<MatchMode> MakeMatchMode(Defines::GameMode mode, bool isOnline = false);
