#pragma once

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchDefines.h"
#include "match/gameplay/InGameDataPrefs.h"
#include "match/gameplay/ReplayData.h"

#include <optional>
#include <string>
#include <vector>

// The saved form of a ball's record.
struct HighlightBall
{
    RoleValues               values;
    InGameDataPrefs          book;
    std::vector<ReplayEntry> entries;
    BallOutcome              outcome;
    int                      file = 0;  // while the match is played: see SaveCollectedBall

    ReplayData ToRecord() const;
};
HighlightBall ToHighlightBall(const ReplayData& record);  // of a record with a book

// The fours, sixes and wickets of one match, in their order.
struct HighlightsData
{
    std::vector<HighlightBall> replayData;
    GameEntryPrefs             gameEntryPrefs;
    Defines::MatchType         matchType        = Defines::MatchType::NORMAL;
    int                        legendaryMatchID = -1;  // in the legend's campaign, whose teams and kits are those of his time

    // When there are too many balls, the earliest four is removed, or without a four the earliest ball. The new one takes over
    // its file.
    void AddData(HighlightBall ball);
};

// Saves the balls of the current match beside it, so that a resumed match still has them. Each has its own file, so that saving
// the latest one doesn't slow down play. The files are numbered from 0, without a gap.
void                       SaveCollectedBall(const HighlightBall& ball);
// In the order of play. A resumed match may come from the player's other device, while another match has left its balls here. So
// it takes only those of the match that began at `startTicks`.
std::vector<HighlightBall> LoadCollectedBalls(std::int64_t startTicks);
void                       DeleteCollectedBalls();

// The values that the list of highlights shows, without loading the balls.
struct HighlightsSummary
{
    int          number       = 0;  // of its file
    int          userTeam     = -1;
    int          opponentTeam = -1;
    std::string  resultForUI;
    std::int64_t localTicks = 0;
    std::string  senderName;         // the friend who has shared them; empty: the player's own
    bool         isLegends = false;  // the teams are those of the legend's time
    std::string  owner;              // empty: from an earlier version, which showed them to all players of this device
};

// The highlights of the player's latest matches, saved on this device.
std::vector<HighlightsSummary> ListHighlights();  // the newest first

void SaveHighlights(const HighlightsData& highlights, const std::string& result, const std::string& senderName = {});
void DeleteHighlights(int number);

[[nodiscard]] std::optional<HighlightsData> LoadHighlights(int number);  // none if they were deleted or damaged

// Deletes all documents of the player, but not the highlights of others, whose progress may wait on this device.
void DeleteAllOfPlayer();
