/*
 * Turns an occasion in the match into a scene, and a finished scene into the next one of its
 * chain, until kNone ends it. Where the facts matter, a method for the family narrows down the
 * variants, and TakeVariant or TakeOneOfTwo picks one. The only state is the last scene of each
 * family, which a pick overwrites. Asking twice about the same occasion can therefore give two
 * different scenes, so ask once and keep the answer. Which variants suit a left-hander or a
 * left-arm bowler depends on the mirroring in the catalogue.
 */
#include "presentation/cutscenes/CutSceneChoice.h"

#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/Presenters.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"

#include <algorithm>

namespace
{
// Whole-number division by MilestoneRuns counts completed fifties: 49 gives 0, 50 gives 1 and 149
// gives 2.
constexpr int MilestoneRuns = 50, CenturyRuns = 100;

// Draws a variant the first time, and always online, where all devices only share the random value. After that the variants
// take turns.
CutSceneID TakeVariant(CutSceneID& last, const std::vector<CutSceneID>& variants, const CutSceneFacts& facts)
{
    if (last == CutSceneID::kNone || facts.isOnline)
        return last = MathUtilities::getRandomFromList(facts.randomiser, variants);
    // Take the variants A, B, C. After B, two elements remain from found to the end, so C is next.
    // After C only one remains, and the turn goes back to A. A last scene that isn't in this list
    // leaves none, which also gives A. The list must not be empty.
    const auto found = std::ranges::find(variants, last);
    return last      = variants.end() - found > 1 ? found[1] : variants.front();
}

// Draws one of the two the first time. After that they take turns.
CutSceneID TakeOneOfTwo(CutSceneID& last, CutSceneID first, CutSceneID second, float randomiser)
{
    // There is no case for online matches, because both uses are reached through
    // getBatsmanCutScene, which shows nothing online.
    const bool isFirst = last == CutSceneID::kNone ? randomiser < 0.5f : last == second;
    return last        = isFirst ? first : second;
}

bool GetBatsRightHanded(const BatsmanStats& batsman)
{
    // Any value other than left counts as right-handed.
    return batsman.battingHand != Defines::BatsmanHand::kLeftHand;
}

CutSceneID GetTakingGuard(const BatsmanStats& striker)
{
    if (striker.ID == Defines::elvaneeID)
        return CutSceneID::KBatsmanTapping_Elvane;
    // Despite its suffix, KBatsmanTapping_R is the one for left-handers: its row is always
    // mirrored.
    return GetBatsRightHanded(striker) ? CutSceneID::KBatsmanTapping : CutSceneID::KBatsmanTapping_R;
}

// After a run-out, the scene celebrates the player who threw, or who broke the wicket alone.
CutSceneID GetRunOutScene(const CutSceneFacts& facts)
{
    // The bowler is compared first, then the keeper; anybody else counts as a fielder.
    const int id = facts.lastBall.runOutBy;
    return id == facts.bowler.ID  ? CutSceneID::KFallOfWicketDuck3
           : id == facts.keeperId ? CutSceneID::KFallOfWicketDuck4
                                  : CutSceneID::KFallOfWicket1;
}

// The order of the tests matters, as the first match wins. A catch confirmed by a review gets the
// review's scene, and a catch off elvaneeID's bowling gets the common catching scenes. The result
// is never empty, as TakeVariant requires.
std::vector<CutSceneID> GetCelebrations(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    const DismissalRule* rule      = FindDismissal(facts.lastBall.outEvent);
    // An event without a rule becomes kNone. It passes the tests for a kind of dismissal and
    // normally ends at the last list.
    const BattingStatus  dismissal = rule ? rule->inTheBook : BattingStatus::kNone;
    if (facts.isAfterReview || dismissal == BattingStatus::kStumped)
        return { KFallOfWicketDuck4 };
    if (dismissal == BattingStatus::kCatchOut)
        return { KFallOfWicket1, KFallOfWicket2, KFallOfWicket3, KFallOfWicketDuck3 };
    if (dismissal == BattingStatus::kRunOut)
        return { GetRunOutScene(facts) };
    if (facts.bowler.ID == Defines::elvaneeID && dismissal != BattingStatus::kCaughtAndBowled)
        return { kWicketCelebrationElvane };
    if (dismissal == BattingStatus::kBowled)
        return { KHatTrick3, KHatTrick4, KHatTrick5 };
    if (dismissal == BattingStatus::kOutEdge)
        return { KHatTrick4 };
    // Leg before, or caught by the bowler: the other scenes would thank a fielder who did nothing.
    return { KHatTrick3, KHatTrick4, KHatTrick5, KFallOfWicketDuck3 };
}
}

CutSceneID CutSceneChoice::GetFirstScene(SceneCue cue, const CutSceneFacts& facts)
{
    using enum CutSceneID;
    switch (cue)
    {
    case SceneCue::InningsStart:
        return facts.isSuperOver ? kNone : facts.isWorldCup && !facts.isOnline ? KStartOfInning_New : KStartOfInning;
    case SceneCue::PlayResumes: return KStartOfInning;
    case SceneCue::BatsmanWalkIn: return GetWalkIn(facts);
    case SceneCue::BowlingChange: return GetBowlingChange(facts);
    case SceneCue::MissedStumps: return KSledgeBowlerHandOnHead;
    // Without a celebration there is no walk-off either, since GetFollowUp reaches the walk-off
    // only from a celebration.
    case SceneCue::Wicket: return facts.isInningsOver ? kNone : GetFallOfWicket(facts);
    case SceneCue::Runs: return getBatsmanCutScene(facts);
    case SceneCue::TakingGuard: return GetTakingGuard(facts.striker);
    case SceneCue::BoundariesInARow: return TakeVariant(lastTwoBoundaryCutScene, { KWorstBowler1, KWorstBowler2 }, facts);
    case SceneCue::FieldChange: return TakeVariant(lastFieldChangeCutScene, { kFieldChange, KFieldChangeB }, facts);
    case SceneCue::FillUp: return GetFillUp(facts);
    case SceneCue::Drinks: return KDrinksBreak;
    // This starts the longest chain: the discussion, the bails, the end of the innings and, if it
    // is still raining then, KRain. SessionEnd joins it at the bails.
    case SceneCue::Rain: return KRainDiscussion;
    case SceneCue::SessionEnd: return KUmpireBailsOff;
    case SceneCue::InningsEnd: return KEndOfInnings;
    case SceneCue::BattingTeamWin: return KBattingTeamWinA;
    case SceneCue::FieldingTeamWin: return KFieldingTeamWin;
    case SceneCue::Presentation:
        // The legend's campaign has its own result screen.
        return facts.isLegendMode ? kNone : facts.isOnline ? KPresentation : KMatchEndPlayerGreet;
    }
    return kNone;
}

CutSceneID CutSceneChoice::GetFollowUp(CutSceneID ended, const CutSceneFacts& facts)
{
    using enum CutSceneID;
    // This comes before the switch, whose default would end the chain after a celebration.
    if (GetIsWicketCelebration(ended))
        return GetWalkOff(facts);
    switch (ended)
    {
    case kUmpireWalkIn: return kBowlingTeamWalkIn;
    case kBowlingTeamWalkIn:
        // Online the value is fixed at 0, so all devices get the same walk-in. No last scene is
        // kept here, so these three don't take turns.
        return MathUtilities::getRandomFromList(facts.isOnline ? 0 : facts.randomiser,
                                                std::array{ kBattingTeamWalkIn1, kBattingTeamWalkIn2, kBattingTeamWalkIn3 });
    case KRainDiscussion: return KUmpireBailsOff;
    case KUmpireBailsOff: return KEndOfInnings;
    case KEndOfInnings: return facts.isRaining ? KRain : kNone;
    case KMatchEndPlayerGreet: return KPresentation;
    case KPresentation: return facts.isTrophyWon ? KTournamentWinner : kNone;
    default: return kNone;
    }
}

CutSceneID CutSceneChoice::GetBowlingChange(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    // A bowler who continues his spell needs no introduction, so a fill-up takes the place of the
    // change.
    if (facts.isInSpell)
        return facts.isLegendMode ? kNone : GetFillUp(facts);

    const BowlerStats&      bowler    = facts.bowler;
    const bool              isLeftArm = bowler.bowlingHand == Defines::BowlerArm::kLeft;
    // These two are for right-arm pace, and the branches below replace them for the others.
    // Left-arm pace has a single scene, which therefore repeats.
    std::vector<CutSceneID> variants{ kBowlingChangeFastBowlerA, kBowlingChangeFastBowlerB };
    if (bowler.GetIsSpinner() && bowler.ID == Defines::elvaneeID)
        variants = { kBowlingChangeSpinElvane };
    else if (bowler.GetIsSpinner())
        variants = { isLeftArm ? KBowlingChangeSpinA_L : kBowlingChangeSpinBowlerA, kBowlingChangeSpinBowlerB };
    else if (isLeftArm)
        variants = { KBowlingChnageFastA_L };
    // Pace and spin share the last scene. If a right-arm spinner follows
    // KBowlingChangeFastBowlerA, that scene isn't in his list, so he gets the first one,
    // kBowlingChangeSpinBowlerA.
    return TakeVariant(lastFastBowlerChangeCutScene, variants, facts);
}

CutSceneID CutSceneChoice::GetFillUp(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    TakeVariant(lastFillUpCutScene, { KBowlerWalkingBack, KFielderClapping, kStadiumCam }, facts);
    // The replacement is stored too, so the turns go on from it: the next fill-up offline is
    // kStadiumCam, not a second KFielderClapping.
    if (lastFillUpCutScene == KBowlerWalkingBack && facts.bowler.ID == Defines::elvaneeID)
        lastFillUpCutScene = KFielderClapping;
    return lastFillUpCutScene;
}

CutSceneID CutSceneChoice::GetFallOfWicket(const CutSceneFacts& facts)
{
    // All kinds of dismissal share one last scene. After a run-out with KFallOfWicket1, the next
    // catch offline gets KFallOfWicket2.
    return TakeVariant(lastFallOfWicketCutScene, GetCelebrations(facts), facts);
}

CutSceneID CutSceneChoice::GetWalkOff(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    if (facts.dismissed.runScored < CenturyRuns)
        return TakeVariant(lastBatsmanWalkoutCutScene, { KBatsmanWalkout1, KBatsmanWalkout2 }, facts);
    // Storing this scene restarts the ordinary pair: offline, the next batsman out below a hundred
    // gets KBatsmanWalkout1.
    return lastBatsmanWalkoutCutScene =
               GetBatsRightHanded(facts.dismissed) ? KBatsmanWalkoutAfterCentury : KBatsmanWalkoutAfterCentury_L;
}

CutSceneID CutSceneChoice::GetWalkIn(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    // KBatsmanWalkIn3 and KBatsmanWalkIn5 are in both lists because their rows mirror them for
    // left-handers. The other walk-ins for right-handers would show a left-hander the wrong way
    // round.
    if (!GetBatsRightHanded(facts.incoming))
        return TakeVariant(lastNewBatsmanWalkinCutScene, { kBatsmanWalkingIn_Lefty1, KBatsmanWalkIn3, KBatsmanWalkIn5 }, facts);
    return TakeVariant(lastNewBatsmanWalkinCutScene,
                       { KBatsmanWalkIn1, KBatsmanWalkIn3, KBatsmanWalkIn4, KBatsmanWalkIn5, KBatsmanWalkIn6 }, facts);
}

CutSceneID CutSceneChoice::getBatsmanCutScene(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    if (facts.isInningsOver || facts.isOnline)
        return kNone;

    // The number of scenes that were shown decides, not the score: 0 means a fifty, 1 a hundred, and so on.
    const int shown = facts.lastStriker.celebrationCutScenePlayed;
    // With 50 runs and no scene shown, 1 > 0 brings the fifty. With 100 and one shown, 2 > 1
    // brings the hundred, and with 150 and two shown, the fifty again.
    if (facts.lastStriker.runScored / MilestoneRuns > shown)
    {
        // The legend may start an innings with more than a hundred runs. Then his next fifty gets the scene for a hundred.
        const bool isBeyondHundred = facts.isLegendMode && facts.lastStriker.runScored >= CenturyRuns;
        return shown % 2 == 0 && !isBeyondHundred ? KBatsmanFifty : GetCentury(facts);
    }

    // Only reached if the batsman has no milestone of his own due. A partnership scene that had to
    // give way stays due while partnershipsShown lags behind: at 54 runs with none shown, 1 is
    // still more than 0.
    if (facts.partnershipRuns / MilestoneRuns <= facts.partnershipsShown || facts.isLegendMode)
        return kNone;
    return TakeOneOfTwo(lastPartnerShipCutscene, KBatsmanPartnerShip1, KBatsmanPartnerShip2, facts.randomiser);
}

CutSceneID CutSceneChoice::GetCentury(const CutSceneFacts& facts)
{
    using enum CutSceneID;
    // Drawn before the special cases, so the turn passes on with every hundred, even if another
    // scene is returned.
    const CutSceneID variant = TakeOneOfTwo(lastCenturyCelebration, KBatsmanCentury1, KBatsmanCentury2, facts.randomiser);
    if (facts.isLegendMode || facts.lastStriker.ID == Defines::elvaneeID)
        return KBatsmanCentury1;
    if (facts.bowler.GetIsSpinner())  // he wears a cap
        return variant;
    return GetBatsRightHanded(facts.lastStriker) ? KBatsmanCentury_HemletOff_Right : KBatsmanCentury_HemletOff_Left;
}
