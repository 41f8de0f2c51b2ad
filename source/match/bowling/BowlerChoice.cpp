#include "match/bowling/BowlerChoice.h"

#include "core/util/MathUtilities.h"
#include "data/tables/BowlingTables.h"
#include "engine/Random.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

using Defines::BowlingAIType;

namespace
{
constexpr int SpellEndingOver = 15;  // runs in an over after which the bowler is taken off
constexpr int WicketsToGoOn   = 2;   // wickets in an over that prolong the spell
constexpr int OversToSettleIn = 2;   // the first overs with a new ball, before spells count

using Bowlers = std::vector<const BowlerStats*>;

Bowlers GetBySkill(const std::vector<BowlerStats>& eleven)
{
    Bowlers bowlers;
    for (const BowlerStats& bowler : eleven)
        bowlers.push_back(&bowler);
    std::ranges::stable_sort(bowlers, std::greater(), &BowlerStats::bowlingSkill);
    return bowlers;
}

// Nobody bowls two overs in a row. So at least two bowlers must have overs left at the end; overs that only one of them could
// bowl would be lost.
bool GetCanFinishAfter(const BowlerStats& next, const Bowlers& bowlers, int oversAfterwards, int oversPerBowler)
{
    int overs = 0;
    for (const BowlerStats* bowler : bowlers)
    {
        const bool isNext = bowler == &next;
        const int  left   = oversPerBowler - bowler->ballsBowled / BallsPerOver - (isNext ? 1 : 0);
        overs += std::min(left, (oversAfterwards + (isNext ? 0 : 1)) / 2);
    }
    return overs >= oversAfterwards;
}

const BowlerStats* DrawRole(const Bowlers& bowlers, std::span<const BowlingAIInfo> plans, float percentLeft, float randomiser)
{
    const auto plan = std::ranges::find_if(plans, [&](const BowlingAIInfo& candidate) {
        return candidate.minProgress <= percentLeft && percentLeft <= candidate.maxProgress;
    });
    if (plan == plans.end())
        return nullptr;

    const auto findBest = [&](BowlingAIType role) -> const BowlerStats* {
        const auto best = std::ranges::find(bowlers, role, &BowlerStats::bowlingAIType);
        return best != bowlers.end() ? *best : nullptr;
    };
    int total = 0;
    for (const BowlerRole& role : plan->bowlerInfo)
        total += findBest(role.type) ? role.weight : 0;
    int draw = MathUtilities::getRandomFromRange(randomiser, 0, std::max(total, 1));
    for (const BowlerRole& role : plan->bowlerInfo)
        if (const BowlerStats* best = findBest(role.type); best && (draw -= role.weight) < 0)
            return best;
    return nullptr;
}

template <class Condition>
Bowlers Keep(const Bowlers& bowlers, Condition isWanted)
{
    Bowlers kept;
    std::ranges::copy_if(bowlers, std::back_inserter(kept), isWanted);
    return kept;
}

// In the last over from this end
bool GetWasHit(const BowlerStats& bowler, int oversBowled)
{
    return bowler.lastOverBowled == oversBowled - 1 && bowler.runsGivenInAnOver >= SpellEndingOver;
}

bool GetIsFrontline(const BowlerStats* bowler)
{
    return bowler->bowlingAIType != BowlingAIType::kNone && bowler->bowlingAIType < BowlingAIType::kPartTimeBowler;
}

// A fifth of the overs of the best bowler are kept for the end of the innings, or he would have none left when it is decided.
bool GetIsKeptBack(const BowlerStats& best, int oversLeft, int oversPerBowler)
{
    constexpr int Part = 5;
    const int     kept = oversPerBowler > 1 ? (oversPerBowler + Part - 1) / Part : 0;
    return oversLeft > 2 * kept && oversPerBowler - best.ballsBowled / BallsPerOver <= kept;
}

const BowlerStats* ChooseInLimitedOvers(const MatchInfo& match, std::span<const BowlingAIInfo> plans, float randomiser)
{
    const int overs          = GetOversOfInnings(match, match.currentInningsIndex);
    const int bowled         = match.GetInnings().TeamBallsFaced / BallsPerOver;
    const int oversPerBowler = GetOversPerBowler(match);

    const Bowlers all     = GetBySkill(match.GetBowlers(match.currentInningsIndex));
    const Bowlers regular = Keep(all, [](const BowlerStats* bowler) { return bowler->bowlingAIType != BowlingAIType::kNone; });
    const Bowlers fresh   = Keep(all, [&](const BowlerStats* bowler) { return bowler != match.GetCurrentBowler(); });
    const Bowlers allowed =
        Keep(fresh, [&](const BowlerStats* bowler) { return bowler->ballsBowled < oversPerBowler * BallsPerOver; });
    const auto keepSensible = [&](const Bowlers& finishers) {
        return Keep(allowed, [&](const BowlerStats* bowler) {
            return std::ranges::count(regular, bowler) > 0 &&
                   GetCanFinishAfter(*bowler, finishers, overs - bowled - 1, oversPerBowler);
        });
    };
    // The frontline bowlers' overs are spread so that no part-time bowler has to fill in at the end.
    Bowlers sensible = keepSensible(Keep(regular, &GetIsFrontline));
    if (sensible.empty())
        sensible = keepSensible(regular);

    const Bowlers rested    = Keep(sensible, [&](const BowlerStats* bowler) {
        return bowler != regular.front() || !GetIsKeptBack(*bowler, overs - bowled, oversPerBowler);
    });
    const Bowlers preferred = Keep(rested, [&](const BowlerStats* bowler) { return !GetWasHit(*bowler, bowled); });

    // A bad over alone doesn't bring on a part-time bowler. After rain, or in an unusual eleven, there may be too few real
    // bowlers: then others bowl too.
    const Bowlers& candidates = std::ranges::any_of(preferred, &GetIsFrontline) ? preferred
                                : !rested.empty()                               ? rested
                                : !sensible.empty()                             ? sensible
                                : !allowed.empty()                              ? allowed
                                                                                : fresh;

    const float        percentLeft = 100 * (1 - static_cast<float>(bowled) / static_cast<float>(overs));
    const BowlerStats* drawn       = DrawRole(candidates, plans, percentLeft, randomiser);
    return drawn ? drawn : candidates.front();
}

int DrawLongestSpell(BowlingAIType role, Random& random)
{
    switch (role)
    {
    case BowlingAIType::kFrontlineSeamer:
    case BowlingAIType::kFirstChangeSeamer: return random.Int(4, 7);
    case BowlingAIType::kPowerplaySpinner:
    case BowlingAIType::kFrontlineSpinner: return random.Int(5, 9);
    default: return random.Int(2, 4);
    }
}

// The bowler at the other end goes on with his own.
void EndSpells(MatchInfo& match)
{
    for (BowlerStats& bowler : match.GetBowlers(match.currentInningsIndex))
        if (&bowler != match.GetCurrentBowler())
            bowler.oversBowledInSpell = 0;
}

// The best fresh bowler of this role, or else of the next role that has one.
const BowlerStats* FindFresh(const Bowlers& bowlers, BowlingAIType role)
{
    const BowlerStats* found = nullptr;
    for (const BowlerStats* bowler : bowlers)
        if (bowler->oversBowledInSpell == 0 && bowler->bowlingAIType >= role &&
            (!found || bowler->bowlingAIType < found->bowlingAIType))
            found = bowler;
    return found;
}

// Until it comes, no front-line seamer begins a spell: the quicks are rested for it.
bool GetIsNewBallNear(const MatchInfo& match)
{
    constexpr int Rest = 8;  // overs

    return match.laws.oversForNewBall > Rest && !GetIsNewBallDue(match) &&
           match.getOversWithCurrentBall() >= match.laws.oversForNewBall - Rest;
}

const BowlerStats* ChooseInTest(MatchInfo& match, Random& random)
{
    const int                       overs   = match.GetInnings().TeamBallsFaced / BallsPerOver;
    const std::vector<BowlerStats>& bowlers = match.GetBowlers(match.currentInningsIndex);
    const BowlerStats*              last    = match.GetCurrentBowler();
    BowlingAIType                   role    = last ? last->bowlingAIType : BowlingAIType::kNone;

    // The computer takes the new ball at once, and gives it to its quicks. It does so for the player, too, when it bowls his overs:
    // he only decides about the new ball when he chooses the bowler himself.
    const bool takesNewBall = GetIsNewBallDue(match);
    if (takesNewBall)
        match.setNewBallTaken();

    // The bowler at this end goes on while his spell goes well.
    const auto thisEnd = std::ranges::find_if(
        bowlers, [&](const BowlerStats& bowler) { return overs > 1 && bowler.lastOverBowled == overs - 1 && &bowler != last; });
    if (thisEnd != bowlers.end() && match.getOversWithCurrentBall() >= OversToSettleIn)
    {
        const bool isFresh = thisEnd->oversBowledInSpell < DrawLongestSpell(thisEnd->bowlingAIType, random);
        if (thisEnd->wicketsTakenInAnOver >= WicketsToGoOn || (isFresh && thisEnd->runsGivenInAnOver < SpellEndingOver))
            return &*thisEnd;
    }

    // After a part-time bowler the frontline bowlers are rested again.
    if (takesNewBall || role == BowlingAIType::kNone || role == BowlingAIType::kPartTimeBowler)
    {
        EndSpells(match);
        role = BowlingAIType::kFrontlineSeamer;
    }
    const Bowlers available =
        Keep(GetBySkill(bowlers), [&](const BowlerStats* bowler) { return bowler != last && !GetWasHit(*bowler, overs); });
    const Bowlers slower =
        Keep(available, [](const BowlerStats* bowler) { return bowler->bowlingAIType > BowlingAIType::kFrontlineSeamer; });
    const Bowlers& others = GetIsNewBallNear(match) && !slower.empty() ? slower : available;
    if (const BowlerStats* fresh = FindFresh(others, role))
        return fresh;
    EndSpells(match);
    const Bowlers regular =
        Keep(others, [](const BowlerStats* bowler) { return bowler->bowlingAIType != BowlingAIType::kNone; });
    return regular.empty() ? others.front() : regular.front();
}

// The best bowler among the first four of the eleven; the earlier one of equals.
const BowlerStats* ChooseForSuperOver(const MatchInfo& match)
{
    constexpr std::size_t Candidates = 4;
    const auto            first      = std::span(match.GetBowlers(match.currentInningsIndex)).first(Candidates);
    return &*std::ranges::max_element(first, {}, &BowlerStats::GetAttribute);
}

// After a tie
const BowlerStats* ChooseForDecider(const MatchInfo& match)
{
    const Bowlers bowlers = GetBySkill(match.GetBowlers(match.currentInningsIndex));
    const auto    best    = std::ranges::find(bowlers, BowlingAIType::kFrontlineSeamer, &BowlerStats::bowlingAIType);
    return best == bowlers.end() ? bowlers.front() : *best;
}
}

bool GetIsNewBallDue(const MatchInfo& match)
{
    return match.laws.isTest && match.laws.oversForNewBall > 0 && match.getOversWithCurrentBall() >= match.laws.oversForNewBall;
}

int ChooseNextBowler(MatchInfo& match, std::span<const BowlingAIInfo> plans, float randomiser, Random& random)
{
    const BowlerStats* chosen = match.laws.isSuperOver        ? ChooseForSuperOver(match)
                                : match.isSuperOverInProgress ? ChooseForDecider(match)
                                : match.laws.isTest           ? ChooseInTest(match, random)
                                                              : ChooseInLimitedOvers(match, plans, randomiser);
    return static_cast<int>(chosen - match.GetBowlers(match.currentInningsIndex).data());
}
