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

// Which parts of an ordinary match a mode has.
struct ModeFeatures
{
    bool hasBook          = true;  // false in nets: nothing is scored
    bool isSaved          = true;
    bool hasToss          = true;  // also the screen with the match's details
    bool hasElevens       = true;  // shown before the first ball, and when a match is resumed
    bool hasReplays       = true;
    bool hasScenes        = true;  // any cut scenes
    bool hasWicketScenes  = true;  // also the scenes after a boundary
    bool hasPlayerScenes  = true;  // taking guard, boundaries in a row, field changes
    bool hasCaptions      = true;  // news, the banner on the outfield, names in scenes; not milestones
    bool hasFillUpScenes  = true;
    bool hasTransitions   = true;
    bool hasDrinks        = true;
    bool hasOverEndGraphs = true;
    bool hasScoreCards    = true;
    bool hasResultScreen  = true;  // false if the mode shows its own in Stage::MatchEnd
    bool hasMatchRewards  = true;
    bool hasAutoPlay      = true;
    bool hasSelections    = true;   // false: batsmen and bowlers are chosen automatically
    bool hasPause         = true;   // false in lessons, which pause play themselves
    bool isGuidedTour     = false;  // the logo comes between all balls, and each that the player faces has its own camera
};

// What is special about a kind of match. This base class is the quick match; the classes in modes/ derive from it, and register
// themselves.
class MatchMode
{
public:
    virtual ~MatchMode() = default;

    virtual ModeFeatures GetFeatures() const { return {}; }

    // Called when the match scene starts: add steps to stages here, and listen to events.
    virtual void Join(GamePlayController&) {}

    // For a new match: GetSetup returns its laws and elevens, PrepareMatch can then change the new match for a scenario.
    virtual MatchSetup GetSetup(const MatchTerms& terms) const { return GetMatchSetup(terms); }
    virtual void       PrepareMatch(MatchInfo&) {}
    virtual void       PrepareRestart(MatchInfo&) {}  // the current innings starts again

    // The player wants to pause. Return false to refuse it, after telling the player why.
    virtual bool AskForPause() { return true; }

    // The player wants to restart. Return true if the mode asks a price of its own, and restarts the match once it is paid.
    virtual bool AskForRestart() { return false; }

    virtual void                       AdjustDrivers(Drivers&) const {}
    virtual std::optional<PlannedBall> GetScriptedBall() const { return {}; }  // for a bowler whose driver is Scripted

    // Changes who is on strike after a ball, where the mode has a rule for it. The score bar asks too, before the ball is scored.
    virtual void ArrangeStrike(MatchInfo&) const {}

    // The ball has been scored, and the match will be saved next. Modes can count objectives here.
    virtual void OnBallScored(MatchInfo&, const BallOutcome&) {}

    virtual std::optional<ReviveOffer> GetReviveOffer(const MatchTerms& terms) const { return GetUsualReviveOffer(terms); }
    virtual void                       OnRevived() { CountUsualRevive(); }

    // For modes with their own analytics events. Return false to send those of an ordinary match.
    virtual bool ReportRestart(bool /*isAgreed*/) const { return false; }
    virtual bool ReportExit() const { return false; }
    virtual bool ReportRevive(const MatchInfo&, const ReviveReport&) const { return false; }

    // Any result except Undecided ends the match, also during an innings.
    virtual FinalResult Judge(const MatchInfo& match) const { return GetFinalResult(match); }

    // The match is over. It may change the rewards, which are paid next, and the profile, but saves nothing else yet.
    virtual void Settle(const MatchInfo&, Settlement&) {}

    // Saves the mode's progress, once the profile with the rewards is saved. Both are called again if the game was closed in
    // between: the player goes on with the finished match, and isn't paid twice.
    virtual void SaveProgress(const MatchInfo&, const Settlement&) {}

    virtual Defines::SceneID GetSceneAfterMatch() const { return Defines::SceneID::MAIN_MENU; }
};

// In the mode's source file: `const bool IsNetsRegistered = RegisterMatchMode(GameMode::NETS, std::make_unique<NetsMode>);`
bool RegisterMatchMode(Defines::GameMode mode, std::function<std::unique_ptr<MatchMode>()> make, bool isOnline = false);
std::unique_ptr<MatchMode> MakeMatchMode(Defines::GameMode mode, bool isOnline = false);
