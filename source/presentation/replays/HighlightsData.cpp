/*
 * Keeps highlights on the device in two forms. While a match is played, its balls lie in separate
 * numbered files, which are read back when the match is resumed. After the match, SaveHighlights
 * writes all balls into one document and adds a summary to an index shared by all players of the
 * device. An owner value in each summary separates the players. ListHighlights filters by it, and
 * both the limit on saved matches and DeleteAllOfPlayer build on that list.
 */
#include "presentation/replays/HighlightsData.h"

#include "data/saves/CachedData.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"

#include <fmt/format.h>

struct HighlightsIndex
{
    std::vector<HighlightsSummary> matches;
};

// `file` isn't among the saved fields; LoadCollectedBalls sets it again from the number of the
// file it reads.
REFLECT(HighlightBall)
{
    FIELD(values);
    FIELD(book);
    FIELD(entries);
    FIELD(outcome);
}

REFLECT(HighlightsData)
{
    FIELD(replayData);
    FIELD(gameEntryPrefs);
    FIELD(matchType);
    FIELD(legendaryMatchID);
}

REFLECT(HighlightsSummary)
{
    FIELD(number);
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(resultForUI);
    FIELD(localTicks);
    FIELD(senderName);
    FIELD(isLegends);
    FIELD(owner);
}

REFLECT(HighlightsIndex)
{
    FIELD(matches);
}

namespace
{
constexpr std::size_t MostHighlightBalls = 40, MostHighlightMatches = 10;

// This value goes with the player's progress: whoever else plays on this device has highlights of his own.
constexpr const char* OwnerKey = "HighlightsOwner";

DocumentOptions GetHighlightsFile(const std::string& name)
{
    return { .customPath = "Highlights/" + name + ".dat" };
}

DocumentOptions GetCollectedFile(int number)
{
    // The name of the match's own document is part of the file name, so matches saved under
    // different names keep their balls apart.
    const std::string match = GetDocumentName(Type::Of<InGameDataPrefs>(), GetMatchDocument()).name;
    return GetHighlightsFile(fmt::format("{} {}", match, number));
}

// Grows with every ball: each adds at least to one of these figures.
int GetTimeOfPlay(const HighlightBall& ball)
{
    // After 10 balls, 12 runs and 1 wicket the result is 23. A wide that adds a run but no ball
    // makes it 24, so it still sorts later.
    int time = 0;
    for (const InningsData& innings : ball.book.inningsData)
        time += innings.TeamBallsFaced + innings.TotalRuns + innings.TeamWickets;
    return time;
}

std::vector<HighlightsSummary> LoadHighlightsIndex()
{
    return GamePrefsManager::Instance().Load<HighlightsIndex>(GetHighlightsFile("Index")).value_or(HighlightsIndex{}).matches;
}

void SaveHighlightsIndex(std::vector<HighlightsSummary> matches)
{
    GamePrefsManager::Instance().Save(HighlightsIndex{ std::move(matches) }, GetHighlightsFile("Index"));
}
}

ReplayData HighlightBall::ToRecord() const
{
    // The book is copied into shared ownership, so the record stays valid after this ball is
    // changed or removed.
    return { .values = values, .book = std::make_shared<const MatchInfo>(book), .entries = entries, .outcome = outcome };
}

HighlightBall ToHighlightBall(const ReplayData& record)
{
    return { record.values, *record.book, record.entries, record.outcome };
}

void HighlightsData::AddData(HighlightBall ball)
{
    // Below the limit, the number of balls is the next free file number, because the files count
    // from 0.
    ball.file = static_cast<int>(replayData.size());
    while (replayData.size() >= MostHighlightBalls)
    {
        // Sixes count as boundaries too, so they are excluded here; they and the wickets outlast
        // the fours.
        const auto four = std::ranges::find_if(
            replayData, [](const HighlightBall& old) { return old.outcome.isBoundary && !old.outcome.GetIsSix(); });
        const auto dropped = four != replayData.end() ? four : replayData.begin();
        // The number must be read before the erase, which invalidates the iterator. If the four in
        // file 7 is dropped, the new ball gets file 7 but goes to the end of the list, so file
        // numbers stop following the order of play.
        ball.file          = dropped->file;
        replayData.erase(dropped);
    }
    replayData.push_back(std::move(ball));
}

void SaveCollectedBall(const HighlightBall& ball)
{
    GamePrefsManager::Instance().Save(ball, GetCollectedFile(ball.file));
}

std::vector<HighlightBall> LoadCollectedBalls(std::int64_t startTicks)
{
    std::vector<HighlightBall> balls;
    // Reading ends at the first number without a loadable file. The size of the list is the number
    // to try next, and so also the file of the ball just read.
    while (std::optional<HighlightBall> ball =
               GamePrefsManager::Instance().Load<HighlightBall>(GetCollectedFile(static_cast<int>(balls.size()))))
    {
        ball->file = static_cast<int>(balls.size());
        balls.push_back(std::move(*ball));
    }
    std::erase_if(balls, [startTicks](const HighlightBall& ball) { return ball.book.startTicks != startTicks; });
    // Needed because a ball that took over a dropped one's file is read too early.
    std::ranges::stable_sort(balls, {}, &GetTimeOfPlay);
    return balls;
}

void DeleteCollectedBalls()
{
    GamePrefsManager& saves = GamePrefsManager::Instance();
    // Stops at the first missing number, which is enough only as long as the numbering has no gap.
    for (int number = 0; saves.isPrefsFileExists<HighlightBall>(GetCollectedFile(number)); ++number)
        saves.Delete<HighlightBall>(GetCollectedFile(number));
}

std::vector<HighlightsSummary> ListHighlights()
{
    std::vector<HighlightsSummary> matches = LoadHighlightsIndex();
    // The index holds the matches of all owners; those of another owner are hidden here but stay
    // in the file.
    std::erase_if(matches, [player = CachedData::Get<std::string>(OwnerKey)](const HighlightsSummary& match) {
        return !match.owner.empty() && match.owner != player;
    });
    return matches;
}

void SaveHighlights(const HighlightsData& highlights, const std::string& result, const std::string& senderName)
{
    std::vector<HighlightsSummary> matches = LoadHighlightsIndex();
    // The newest match is at the front and has the highest number: after 12 comes 13. Other
    // owners' matches count as well, so no file of theirs is overwritten.
    const int                      number  = matches.empty() ? 1 : matches.front().number + 1;
    // The balls are written before the index, so a failed save leaves no entry that points to
    // nothing.
    if (!GamePrefsManager::Instance().Save(highlights, GetHighlightsFile(std::to_string(number))))
        return;

    // The owner's value is made once, at the first save, and kept from then on: 8 random bytes, or
    // 16 hex digits.
    if (!CachedData::HasKey(OwnerKey))
        CachedData::Set(OwnerKey, ToHex(Crypto::RandomBytes(8)));
    const GameEntryPrefs& entry = highlights.gameEntryPrefs;
    matches.insert(matches.begin(), { number, entry.userTeam, entry.opponentTeam, result, Clock::Get().GetLocalTicks(),
                                      senderName, highlights.legendaryMatchID > 0, CachedData::Get<std::string>(OwnerKey) });
    SaveHighlightsIndex(std::move(matches));
    // Only matches this player can see count towards the limit. Each save adds one, so removing
    // the oldest is enough: the 11th pushes out the last in the list.
    if (const std::vector<HighlightsSummary> own = ListHighlights(); own.size() > MostHighlightMatches)
        DeleteHighlights(own.back().number);
}

void DeleteHighlights(int number)
{
    std::vector<HighlightsSummary> matches = LoadHighlightsIndex();
    std::erase_if(matches, [number](const HighlightsSummary& match) { return match.number == number; });
    SaveHighlightsIndex(std::move(matches));
    GamePrefsManager::Instance().Delete<HighlightsData>(GetHighlightsFile(std::to_string(number)));
}

std::optional<HighlightsData> LoadHighlights(int number)
{
    std::optional<HighlightsData> highlights =
        GamePrefsManager::Instance().Load<HighlightsData>(GetHighlightsFile(std::to_string(number)));
    if (!highlights || !highlights->gameEntryPrefs.matchSettings)
        return {};
    // Balls that can't be shown are dropped one by one. The striker and the bowler are needed for
    // the caption of the replay. If no ball is left, the result is empty, so a caller who gets
    // highlights has at least one ball.
    std::erase_if(highlights->replayData, [](const HighlightBall& ball) {
        const MatchInfo book(ball.book);
        return !GetIsPlayable(book) || !book.GetStriker() || !book.GetCurrentBowler();
    });
    return highlights->replayData.empty() ? std::nullopt : std::move(highlights);
}

void DeleteAllOfPlayer()
{
    GamePrefsManager&                    saves  = GamePrefsManager::Instance();
    std::vector<HighlightsSummary>       others = LoadHighlightsIndex();
    // Must come before DeleteAll, because ListHighlights needs the stored owner value and the
    // index. Matches without an owner are in this list too, and so are deleted.
    const std::vector<HighlightsSummary> own    = ListHighlights();
    std::erase_if(others, [&](const HighlightsSummary& match) {
        return std::ranges::count(own, match.number, &HighlightsSummary::number) > 0;
    });
    // The others' highlights are held in memory while everything is deleted, then written back
    // under their old numbers, which their summaries still use.
    std::map<int, std::optional<HighlightsData>> kept;
    for (const HighlightsSummary& match : others)
        kept[match.number] = saves.Load<HighlightsData>(GetHighlightsFile(std::to_string(match.number)));

    saves.DeleteAll();
    CachedData::DestroyInstance();
    for (const auto& [number, highlights] : kept)
        if (highlights)
            saves.Save(*highlights, GetHighlightsFile(std::to_string(number)));
    if (!others.empty())
        SaveHighlightsIndex(std::move(others));
}
