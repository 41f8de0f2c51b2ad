/*
 * Keeps one constant row for each scene: the timeline it plays, the family of values it shares
 * with similar scenes, and when it is mirrored. FindCutScene uses the scene's number as the index
 * of its row, so the order of the rows matters, and two checks at compile time guard it. Nothing
 * here changes at run time, so the functions may be called in any order. The three yes-or-no
 * functions at the end go by their own lists of ids, not by the family in the row. CutSceneChoice
 * relies on one of them to decide whether a walk-off follows.
 */
#include "presentation/cutscenes/CutSceneCatalogue.h"

#include <algorithm>

namespace
{
namespace Families
{
using Subject = CutSceneSubject;
using Panel   = CutScenePanel;

constexpr CutSceneFamily Plain{};
// Only hidden is named, so subject and panel keep their defaults: the scene is about no particular
// player and has no caption.
constexpr CutSceneFamily EmptyField{ .hidden = Sight::Characters };
// By day no fireworks follow that could show the caption.
constexpr CutSceneFamily CupLift{ Subject::None, Panel::TournamentWinner, Sight::Characters };
constexpr CutSceneFamily Openers{ Subject::Striker, Panel::Openers };
constexpr CutSceneFamily InningsStart{ Subject::Striker, Panel::Commentators };
constexpr CutSceneFamily NewBowler{ Subject::Bowler, Panel::BowlerIntro };
constexpr CutSceneFamily AboutBowler{ Subject::Bowler };
// Fielders and bowler aren't hidden, so they can fill the ground behind the celebration. It has no
// caption, because the walk-off that follows it names the batsman who is out.
constexpr CutSceneFamily Wicket{ Subject::Bowler, Panel::None, Sight::Batsmen };
// The subject is the batsman who is out, whom the facts keep apart from the striker for the next
// ball.
constexpr CutSceneFamily WalkOff{ Subject::Dismissed, Panel::DismissedBatsman,
                                  Sight::Batsmen | Sight::Fielders | Sight::Bowler };
constexpr CutSceneFamily WalkIn{ Subject::Incoming, Panel::BatsmanIntro, Sight::Fielders };
// Shares the caption of WalkIn, but here the batsman is already the striker, and nobody is hidden.
constexpr CutSceneFamily TakingGuard{ Subject::Striker, Panel::BatsmanIntro };
// LastStriker, not Striker: if a single takes a batsman from 49 to 50, the two change ends, and
// the striker for the next ball may be his partner. The scene and its score must still be about
// the one who made the run.
constexpr CutSceneFamily Milestone{ Subject::LastStriker, Panel::BatsmanScore };
constexpr CutSceneFamily Partnership{ Subject::LastStriker, Panel::Partnership };
constexpr CutSceneFamily Review{ Subject::Striker };
constexpr CutSceneFamily FillUp{ .panel = Panel::MatchInfo };
constexpr CutSceneFamily RainBreak{ Subject::None, Panel::RainInterruption, Sight::Characters };
constexpr CutSceneFamily InningsEnd{ Subject::None, Panel::InningsSummary, Sight::Characters };
// The winning run may also change the striker, so this family too shows the batsman who faced the
// last ball.
constexpr CutSceneFamily BatsmenWin{ Subject::LastStriker, Panel::BattingTeamWin };
constexpr CutSceneFamily FieldersWin{ Subject::None, Panel::BowlingTeamWin, Sight::Fielders };
constexpr CutSceneFamily Presentation{ Subject::ManOfTheMatch, Panel::ManOfTheMatch, Sight::Characters };
}

// The position of a row must equal the number of its id, so a new scene needs its row at the
// matching place, not just at the end. A row with an id alone plays nothing, but can still lead
// on: KMatchEndPlayerGreet goes straight to KPresentation. Two ids can share a timeline:
// "BatsmanTapping" runs as it was made for KBatsmanTapping and mirrored for KBatsmanTapping_R.
// Where a row says ForLeftHander, ForLeftArm or ForFarSide, one id serves both sides, and the
// choice needn't tell them apart.
constexpr CutSceneEntry CutSceneEntries[] = {
    { CutSceneID::kUmpireWalkIn, "UmpireWalkIn", Families::EmptyField },
    { CutSceneID::kBowlingTeamWalkIn, "BowlingTeamWalkIn", Families::EmptyField },
    { CutSceneID::kBattingTeamWalkIn1, "BattingTeamWalkIn1", Families::Openers },
    { CutSceneID::kBattingTeamWalkIn2, "BattingTeamWalkIn2", Families::Openers },
    { CutSceneID::kToss, "Toss", Families::EmptyField },
    { CutSceneID::kBowlingChangeFastBowlerA, "BowlingChangeFastA", Families::NewBowler },
    { CutSceneID::kBowlingChangeFastBowlerB, "BowlingChangeFastB", Families::NewBowler },
    { CutSceneID::kBowlingChangeSpinBowlerA, "BowlingChangeSpinA", Families::NewBowler },
    { CutSceneID::kBowlingChangeSpinBowlerB, "BowlingChangeSpinB", Families::NewBowler, CutSceneMirroring::ForLeftArm },
    { CutSceneID::KFallOfWicket1, "FallOfWicket1", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KFallOfWicket2, "FallOfWicket2", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KFallOfWicket3, "FallOfWicket3", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KBatsmanWalkout1, "BatsmanWalkout1", Families::WalkOff, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KBatsmanWalkout2, "BatsmanWalkout2", Families::WalkOff, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KFallOfWicketDuck3, "FallOfWicketDuck3", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KFallOfWicketDuck4, "FallOfWicketDuck4", Families::Wicket },
    { CutSceneID::KHatTrick3, "HatTrick3", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KHatTrick4, "HatTrick4", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KHatTrick5, "HatTrick5", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KSledge1 },
    { CutSceneID::KSledgeBowlerHandOnHead, "SledgeBowlerHandOnHead", Families::AboutBowler, CutSceneMirroring::ForFarSide },
    { CutSceneID::KWorstBowler1, "WorstBowler1", Families::AboutBowler },
    { CutSceneID::KWorstBowler2, "WorstBowler2", Families::AboutBowler },
    { CutSceneID::KBatsmanFifty, "BatsmanFifty", Families::Milestone, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KBatsmanPartnerShip1, "BatsmanPartnership1", Families::Partnership },
    { CutSceneID::KBatsmanPartnerShip2, "BatsmanPartnership2", Families::Partnership },
    { CutSceneID::KBatsmanCentury1, "BatsmanCentury1", Families::Milestone, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KBatsmanCentury2, "BatsmanCentury2", Families::Milestone, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KFieldingTeamWin, "FieldingTeamWin", Families::FieldersWin },
    { CutSceneID::KEndOfInnings, "EndOfInnings", Families::InningsEnd },
    { CutSceneID::KBattingTeamWinA, "BattingTeamWin", Families::BatsmenWin },
    { CutSceneID::KTournamentWinner, "TournamentWinner", Families::CupLift },
    { CutSceneID::KMatchEndPlayerGreet },
    { CutSceneID::KBowlerWalkingBack, "BowlerWalkingBack", Families::AboutBowler, CutSceneMirroring::ForLeftArm },
    { CutSceneID::KFielderClapping, "FielderClapping", Families::Plain },
    { CutSceneID::kFieldChange, "FieldChange", Families::Plain },
    { CutSceneID::KFieldChangeB, "FieldChangeB", Families::Plain },
    { CutSceneID::KBatsmanTapping, "BatsmanTapping", Families::TakingGuard },
    { CutSceneID::KBatsmanWalkIn1, "BatsmanWalkIn1", Families::WalkIn },
    { CutSceneID::KBatsmanWalkIn2, "BatsmanWalkIn2", Families::WalkIn },
    { CutSceneID::KBatsmanWalkIn3, "BatsmanWalkIn3", Families::WalkIn, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KPresentation, "Presentation", Families::Presentation },
    { CutSceneID::KBattingDrs, "BattingDrs", Families::Review, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KBowlingDrs, "BowlingDrs", Families::Review },
    { CutSceneID::KExtraInnings },
    { CutSceneID::KSLedge3 },
    { CutSceneID::KBatsmanTapping_R, "BatsmanTapping", Families::TakingGuard, CutSceneMirroring::Always },
    { CutSceneID::KBowlingChnageFastA_L, "BowlingChangeFastA", Families::NewBowler, CutSceneMirroring::Always },
    { CutSceneID::KBowlingChangeSpinA_L, "BowlingChangeSpinA", Families::NewBowler, CutSceneMirroring::Always },
    { CutSceneID::KPlayersDrinkBoundary },
    { CutSceneID::KPlayersSittingDugout },
    { CutSceneID::KPlayersCheeringDugout },
    { CutSceneID::KDrinksBreak },
    { CutSceneID::KNationalAnthem, "NationalAnthem", Families::EmptyField },
    { CutSceneID::KBallChange, "BallChange", Families::AboutBowler },
    { CutSceneID::KUmpireBailsOff, "UmpireBailsOff", Families::EmptyField },
    { CutSceneID::KRain, "Rain", Families::RainBreak },
    { CutSceneID::KStartOfInning, "StartOfInning", Families::InningsStart, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KDeclare },
    { CutSceneID::KRainDiscussion, "RainDiscussion", Families::Plain },
    { CutSceneID::KCase4 },
    { CutSceneID::kBattingTeamWalkIn3, "BattingTeamWalkIn3", Families::Openers },
    { CutSceneID::KBatsmanWalkIn4, "BatsmanWalkIn4", Families::WalkIn },
    { CutSceneID::KBatsmanWalkIn5, "BatsmanWalkIn5", Families::WalkIn, CutSceneMirroring::ForLeftHander },
    { CutSceneID::KBatsmanWalkIn6, "BatsmanWalkIn6", Families::WalkIn },
    { CutSceneID::KBatsmanWalkIn7, "BatsmanWalkIn7", Families::WalkIn },
    { CutSceneID::KSalute },
    { CutSceneID::KDab },
    { CutSceneID::KCheerleaders },
    { CutSceneID::KBowlerWalkingBack_NoBall, "BowlerWalkingBackNoBall", Families::AboutBowler, CutSceneMirroring::ForFarSide },
    { CutSceneID::kStadiumScorePanel, "StadiumScorePanel", Families::Plain },
    { CutSceneID::kStadiumCam, "FillUp1", Families::FillUp },
    { CutSceneID::kBatsmanWalkingIn_Lefty1, "BatsmanWalkIn1", Families::WalkIn, CutSceneMirroring::Always },
    { CutSceneID::kBatsmanWalkingIn_Lefty2, "BatsmanWalkIn2", Families::WalkIn, CutSceneMirroring::Always },
    { CutSceneID::KBatsmanTapping_Elvane, "BatsmanTappingElvane", Families::TakingGuard, CutSceneMirroring::ForLeftHander },
    { CutSceneID::kBowlingChangeSpinElvane, "BowlingChangeSpinElvane", Families::NewBowler, CutSceneMirroring::ForLeftArm },
    { CutSceneID::kWicketCelebrationElvane, "WicketCelebrationElvane", Families::Wicket, CutSceneMirroring::ForFarSide },
    { CutSceneID::KBatsmanWalkoutAfterCentury, "BatsmanWalkoutAfterCentury", Families::WalkOff },
    { CutSceneID::KBatsmanWalkoutAfterCentury_L, "BatsmanWalkoutAfterCentury", Families::WalkOff, CutSceneMirroring::Always },
    { CutSceneID::KStartOfInning_New, "StartOfInningNew", Families::EmptyField },
    { CutSceneID::KBatsmanCentury_HemletOff_Right, "BatsmanCenturyHelmetOff", Families::Milestone },
    { CutSceneID::KBatsmanCentury_HemletOff_Left, "BatsmanCenturyHelmetOff", Families::Milestone, CutSceneMirroring::Always },
};
// FindCutScene checks its index against CutSceneCount, not against the size of this array. With a
// row too few it would read past the end, so a new id without a row must stop the build.
static_assert(std::size(CutSceneEntries) == CutSceneCount);
// The empty braces stand for the default comparison, applied to the id of each row. Two swapped
// rows stop the build here. Without this, each of the two scenes would silently get the other's
// timeline and family.
static_assert(std::ranges::is_sorted(CutSceneEntries, {}, &CutSceneEntry::id));

bool GetIsOneOf(CutSceneID id, std::initializer_list<CutSceneID> ids)
{
    // The list has a name and lives until the call returns, so the iterator from find can be
    // compared with its end. An empty list gives false.
    return std::ranges::find(ids, id) != ids.end();
}
}

// The result points into the constant table, so it stays valid for the whole run and the caller
// must not free it.
const CutSceneEntry* FindCutScene(CutSceneID id)
{
    const int index = static_cast<int>(id);
    // Both ends are checked before the table is touched, as the number may be negative or too
    // large. If there were three scenes, 0 to 2 would give a row, and -1 and 3 would give null.
    return index >= 0 && index < CutSceneCount ? &CutSceneEntries[index] : nullptr;
}

// GetFollowUp sends every scene in this list on to the walk-off. A new celebration must be added
// here as well as to the table: the family Wicket alone doesn't bring the walk-off.
bool GetIsWicketCelebration(CutSceneID id)
{
    using enum CutSceneID;
    // KSalute and KDab have no timeline, yet they count, so the walk-off follows them too.
    return GetIsOneOf(id, { KFallOfWicket1, KFallOfWicket2, KFallOfWicket3, KFallOfWicketDuck3, KFallOfWicketDuck4, KHatTrick3,
                            KHatTrick4, KHatTrick5, KSalute, KDab, kWicketCelebrationElvane });
}

// These are the scenes with the family Milestone in the table. Nothing compares the two places, so
// they must be changed together.
bool GetIsBatsmanMilestone(CutSceneID id)
{
    using enum CutSceneID;
    // The hundred without a helmet has one id for each batting hand. Both are needed here,
    // although they share a timeline.
    return GetIsOneOf(id, { KBatsmanFifty, KBatsmanCentury1, KBatsmanCentury2, KBatsmanCentury_HemletOff_Right,
                            KBatsmanCentury_HemletOff_Left });
}

// No partnership scene is also a batsman's milestone. The facts count the two kinds separately as
// well, so a caller can tell which count a scene belongs to.
bool GetIsPartnership(CutSceneID id)
{
    return id == CutSceneID::KBatsmanPartnerShip1 || id == CutSceneID::KBatsmanPartnerShip2;
}
