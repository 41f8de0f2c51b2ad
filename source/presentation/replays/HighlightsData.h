#pragma once

#include "core/defines/MatchDefines.h"
#include "match/gameplay/InGameDataPrefs.h"
#include "match/gameplay/ReplayData.h"
#include "user/manager/GameEntryPrefs.h"

#include <optional>
#include <string>
#include <vector>

// A ball's record as it is saved.
struct HighlightBall
{
    RoleValues               values;
    InGameDataPrefs          book;
    std::vector<ReplayEntry> entries;
    BallOutcome              outcome;

    ReplayData ToRecord() const;
};
HighlightBall ToHighlightBall(const ReplayData& record);  // of a record with a book

// The fours, sixes and wickets of one match, in their order.
struct HighlightsData
{
    std::vector<HighlightBall> replayData;
    GameEntryPrefs             gameEntryPrefs;
    Defines::MatchType         matchType        = Defines::MatchType::NORMAL;
    int                        legendaryMatchID = -1;  // on the legend's road, whose teams and looks are those of his time

    // When there are too many, the earliest four makes room; without one, the earliest ball.
    void AddData(HighlightBall ball);
};

// The balls collected so far, beside the saved match of the current mode: a match that is left and resumed keeps them. Each has a
// file of its own, so that saving the latest doesn't hold up play.
void                       SaveCollectedBall(const HighlightBall& ball, int number);  // from 0, without a gap
std::vector<HighlightBall> LoadCollectedBalls();
void                       DeleteCollectedBalls();

// What the list shows of them, without reading their balls.
struct HighlightsSummary
{
    int          number       = 0;  // of its file
    int          userTeam     = -1;
    int          opponentTeam = -1;
    std::string  resultForUI;
    std::int64_t localTicks = 0;
    std::string  senderName;         // the friend who has sent them; empty: the player's own
    bool         isLegends = false;  // its teams are those of the legend's time
};

// The highlights of the latest matches stay on this device.
std::vector<HighlightsSummary> ListHighlights();  // the newest first

void SaveHighlights(const HighlightsData& highlights, const std::string& result, const std::string& senderName = {});
void DeleteHighlights(int number);

[[nodiscard]] std::optional<HighlightsData> LoadHighlights(int number);  // none if they are gone or damaged
