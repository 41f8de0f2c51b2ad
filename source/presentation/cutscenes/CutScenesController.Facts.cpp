/*
 * Condenses the state of the match into one snapshot, CutSceneFacts, by which scenes are chosen
 * and shown. GetFacts fills it from the match's book and from what the controller remembered at
 * the last ball; GetSubjectId and GetIsMirrored then read the players out of it. TakeTimelineName
 * and CountMilestone are not mere questions: the first may advance the fill-up camera and the
 * second raises a counter in the book, so they belong to the beginning of a scene.
 */
#include "presentation/cutscenes/CutScenesController.h"
#include "data/tables/PlayerDetails.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "match/gameplay/ReplayData.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"
#include "presentation/cutscenes/ManOfTheMatch.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

// What the controller reads from the match, and the few values that it changes there.

namespace
{
// Null without a match controller, so each caller checks the result before use.
MatchInfo* FindBook()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

// Searches only the innings in progress. The pointer leads into the match's own vector, so that
// CountMilestone can change the entry; it is good only until that vector changes its size.
BatsmanStats* FindBatsmanOfInnings(MatchInfo& match, int id)
{
    std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
    const auto                 found   = std::ranges::find(batsmen, id, &BatsmanStats::ID);
    return found == batsmen.end() ? nullptr : &*found;
}

// Copies the figures, so the snapshot stays the same when the book changes. A missing player
// becomes an entry with ID -1, which spares the readers of the facts a null check.
template <class Stats>
Stats OrNobody(const Stats* stats)
{
    return stats ? *stats : Stats{ .ID = -1 };
}

bool GetIsTournament(TournamentType type)
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetGameMode() == Defines::GameMode::TOURNAMENT && game->GetMatchKind().tournamentType == type;
}

// The pointer leads into `facts` and must not outlive it. Bowler and man of the match give null
// here; GetSubjectId deals with them itself.
const BatsmanStats* GetSubjectBatsman(CutSceneSubject subject, const CutSceneFacts& facts)
{
    switch (subject)
    {
    case CutSceneSubject::Striker: return &facts.striker;
    case CutSceneSubject::LastStriker: return &facts.lastStriker;
    case CutSceneSubject::Dismissed: return &facts.dismissed;
    case CutSceneSubject::Incoming: return &facts.incoming;
    default: return nullptr;
    }
}
}

CutSceneFacts CutScenesController::GetFacts() const
{
    CutSceneFacts      facts{ .isWorldCup    = GetIsTournament(TournamentType::WORLD_CUP_2023),
                              .isTrophyWon   = m_TrophyWinner >= 0,
                              .isAfterReview = m_IsLastBallReviewed,
                              .lastBall      = m_LastBall };
    const GameManager* game = GameManager::Instance();
    if (game)
    {
        facts.isOnline     = Has(game->GetMatchType(), Defines::MatchType::MULTIPLAYER);
        facts.isLegendMode = game->GetGameMode() == Defines::GameMode::LEGEND_MODE;
    }
    MatchInfo* match = FindBook();
    if (!match)
        return facts;

    // The book came from this instance, so the instance needs no check of its own.
    facts.randomiser        = GamePlayController::Instance()->GetRecorder().GetValues().cutScenes;
    // From the second innings on, index 1 and above, the flag is dropped even in that tournament.
    facts.isWorldCup        = facts.isWorldCup && match->currentInningsIndex == 0;
    facts.isSuperOver       = match->GetIsSuperOver();
    facts.isInningsOver     = isInningsCompleted(*match);
    // In a Test, a suspension no longer counts as rain once the innings is over; in other matches
    // it still does. This needs isInningsOver from the line before.
    facts.isRaining         = GetWeather(*match) == Weather::Suspension && !(match->laws.isTest && facts.isInningsOver);
    // Begin shows the commentators' panel only while this holds.
    facts.isFirstHello      = match->currentInningsIndex == 0 && !match->rain.isDLInEffect;
    facts.partnershipRuns   = match->currentPartnerShip;
    facts.partnershipsShown = match->partnershipCutSceneLevel;

    if (const PlayerDetails* keeper = match->GetKeeper())
        facts.keeperId = keeper->ID;
    const BatsmanStats nonStriker = OrNobody(match->GetNonStriker());
    facts.bowler                  = OrNobody(match->GetCurrentBowler());
    facts.striker                 = OrNobody(match->GetStriker());
    // Of the two at the crease, the one further down the batting order counts as the newcomer:
    // with the striker at 3 and the non-striker at 5, it is the non-striker.
    facts.incoming                = nonStriker.battingOrder > facts.striker.battingOrder ? nonStriker : facts.striker;
    // The ids were noted when the ball was scored, because the batsmen may have changed ends since
    // then.
    facts.lastStriker             = OrNobody(FindBatsmanOfInnings(*match, m_LastStrikerId));
    facts.dismissed               = OrNobody(FindBatsmanOfInnings(*match, m_DismissedId));

    // Partners take turns, so with them each over has a new bowler.
    const bool hasPartners = game && game->GetMatchTerms().GetHasPartners();
    // Both a missing bowler and an empty m_BowlerInSpell are -1. Without the test for >= 0 they
    // would match and count as a spell.
    facts.isInSpell        = !hasPartners && m_BowlerInSpell >= 0 && facts.bowler.ID == m_BowlerInSpell;
    return facts;
}

int CutScenesController::GetSubjectId(const CutSceneEntry& scene, const CutSceneFacts& facts) const
{
    const CutSceneSubject subject = scene.family.subject;
    if (const BatsmanStats* batsman = GetSubjectBatsman(subject, facts))
        return batsman->ID;
    if (subject == CutSceneSubject::Bowler)
        return facts.bowler.ID;
    // Worked out only for the scene that shows him, as it goes through the figures of the whole
    // match.
    const MatchInfo*     match = subject == CutSceneSubject::ManOfTheMatch ? FindBook() : nullptr;
    const PlayerDetails* best  = match ? getManOfTheMatch(*match).player : nullptr;
    return best ? static_cast<int>(best->ID) : -1;
}

bool CutScenesController::GetIsMirrored(const CutSceneEntry& scene, const CutSceneFacts& facts) const
{
    const bool          isLeftArm = facts.bowler.bowlingHand == Defines::BowlerArm::kLeft;
    const BatsmanStats* batsman   = GetSubjectBatsman(scene.family.subject, facts);
    switch (scene.mirroring)
    {
    case CutSceneMirroring::Never: return false;
    case CutSceneMirroring::Always: return true;
    case CutSceneMirroring::ForLeftHander: return batsman && batsman->battingHand == Defines::BatsmanHand::kLeftHand;
    case CutSceneMirroring::ForLeftArm: return isLeftArm;
    // Mirrors a left-armer over the wicket (true == true) and a right-armer who isn't (false ==
    // false); the other two combinations are shown as filmed.
    case CutSceneMirroring::ForFarSide: return isLeftArm == (facts.bowler.bowlingSide == BowlingSide::kOverTheWicket);
    }
    return false;
}

// Empty if the scene shows nothing.
std::string CutScenesController::TakeTimelineName(const CutSceneEntry& scene)
{
    constexpr int FillUpCameras = 4;

    if (scene.id == CutSceneID::kStadiumCam)
    {
        // Counts 1, 2, 3, 4 and then 4 % 4 + 1 = 1 again, so successive fill-ups differ.
        m_FillUpCamera = m_FillUpCamera % FillUpCameras + 1;
        return fmt::format("FillUp{}", m_FillUpCamera);
    }
    // One scene id can stand for several timelines. If no special case applies, the name from the
    // catalogue is used at the end.
    if (scene.id == CutSceneID::KFallOfWicket1 && m_LastBall.runOutBy != 0)
        return "FallOfWicketRunOut";
    if (scene.id == CutSceneID::KFallOfWicketDuck4 && m_LastBall.outEvent == BattingStatus::kLBW)
        return "FallOfWicketLegBefore";
    if (scene.id == CutSceneID::KStartOfInning_New && !m_IsTrophyOnShow)
        return "StartOfInningTeams";
    // In other tournaments the winner's scene gets an empty name. Begin then fails, and PlayChain
    // tries the fireworks instead.
    const bool hasCeremony = GetIsTournament(TournamentType::IPL_2023) || GetIsTournament(TournamentType::WORLD_CUP_2023);
    return std::string(scene.id == CutSceneID::KTournamentWinner && !hasCeremony ? "" : scene.timeline);
}

// Const only as regards the controller: the book does change. GetFacts hands the partnership
// counter back as partnershipsShown. A batsman's milestone goes to the striker of the last ball,
// who may be at the other end by now.
void CutScenesController::CountMilestone(CutSceneID id) const
{
    MatchInfo* match = FindBook();
    if (!match)
        return;
    if (GetIsPartnership(id))
        ++match->partnershipCutSceneLevel;
    else if (BatsmanStats* batsman = GetIsBatsmanMilestone(id) ? FindBatsmanOfInnings(*match, m_LastStrikerId) : nullptr)
        ++batsman->celebrationCutScenePlayed;
}
