#include "match/bowling/BowlerCandidates.h"

#include "engine/Random.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

using Defines::BowlingAIType;
using Refusal = BowlerCandidate::Refusal;

namespace
{
constexpr int WorstSkill = 25;  // of a player who doesn't usually bowl
constexpr int BestSkill  = 34;

Refusal FindRefusal(const MatchInfo& match, const BowlerStats& bowler)
{
    if (&bowler == match.GetCurrentBowler())
        return Refusal::BowledLastOver;
    const bool hasOversLeft = match.laws.isTest || bowler.ballsBowled < GetOversPerBowler(match) * BallsPerOver;
    return hasOversLeft ? Refusal::None : Refusal::HasNoOversLeft;
}
}

std::vector<BowlerCandidate> GetBowlerCandidates(const MatchInfo& match)
{
    const std::vector<BowlerStats>&   bowlers = match.GetBowlers(match.currentInningsIndex);
    const std::vector<PlayerDetails>& eleven  = match.GetFieldingEleven(match.currentInningsIndex);
    std::vector<BowlerCandidate>      candidates;
    for (std::size_t i = 0; i < bowlers.size(); ++i)
        if (bowlers[i].bowlingAIType != BowlingAIType::kNone && eleven[i].WicketkeeperPriority <= 0)
            candidates.push_back({ static_cast<int>(i), FindRefusal(match, bowlers[i]) });

    // In a super over only the first four players of the side bowl, unless none of them can.
    constexpr int SuperOverSide = 4;
    if (match.laws.isSuperOver && !candidates.empty() && candidates.front().place < SuperOverSide)
        std::erase_if(candidates, [](const BowlerCandidate& candidate) { return candidate.place >= SuperOverSide; });

    // In a Test, sorted by the order in which a captain would use them.
    std::ranges::stable_sort(candidates, {}, [&](const BowlerCandidate& candidate) {
        const BowlerStats& bowler = bowlers[static_cast<std::size_t>(candidate.place)];
        return std::pair(match.laws.isTest ? bowler.bowlingAIType : BowlingAIType::kNone, -bowler.bowlingSkill);
    });
    return candidates;
}

void AddOccasionalBowler(MatchInfo& match, Random& random)
{
    std::vector<PlayerDetails>& eleven     = match.GetIsUserBatting() ? match.opponentPlayerDetails : match.userPlayerDetails;
    const auto                  getFigures = [&](const PlayerDetails& one) -> BowlerStats& {
        return match.GetBowlers(match.currentInningsIndex)[static_cast<std::size_t>(&one - eleven.data())];
    };
    // A device that comes back into a match has only the figures of whoever became a bowler before: its eleven is as it was.
    const auto player = std::ranges::find_if(eleven, [&](const PlayerDetails& one) {
        return getFigures(one).bowlingAIType == BowlingAIType::kNone && one.WicketkeeperPriority <= 0 &&
               getFigures(one).ballsBowled == 0;  // a challenge may begin after his over
    });
    if (player == eleven.end())
        return;
    player->BowlingHand =
        player->BattingHand == Defines::BatsmanHand::kLeftHand ? Defines::BowlerArm::kLeft : Defines::BowlerArm::kRight;
    player->BowlingType     = Defines::BowlerType::kOffSpin;
    player->BowlingAIType   = BowlingAIType::kOccasionalBowler;
    player->BowlingActions  = Defines::BowlingAnimType::OffSpin_Mardell;
    player->BowlingSkill    = random.Int(WorstSkill, BestSkill + 1);
    player->BowlingMovement = random.Int(WorstSkill, BestSkill + 1);

    getFigures(*player) = MakeBowlerStats(*player);
}

void EnsureBowlerToChoose(MatchInfo& match)
{
    if (std::ranges::count(GetBowlerCandidates(match), Refusal::None, &BowlerCandidate::refusal) > 0)
        return;
    Random luck(static_cast<std::uint64_t>(match.GetInnings().TotalRuns));
    AddOccasionalBowler(match, luck);
}
