// Lines of the commentary table, found by the name of an event.

#include "presentation/commentary/CommentaryManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/ShowTables.h"
#include "presentation/commentary/DefineSoundFile.h"

namespace
{
// The events that the hat-trick line may replace. The no-ball and free hit events aren't among
// them, because no wicket is recorded for those.
constexpr std::string_view WicketEvents[]   = { DefineSoundFile::Event_Bowled,
                                                DefineSoundFile::Event_BowledHisFirstBall,
                                                DefineSoundFile::Event_BowledOnFirstBall,
                                                DefineSoundFile::Event_EdgedNStump,
                                                DefineSoundFile::Event_Caught,
                                                DefineSoundFile::Event_CaughtOnDIstance,
                                                DefineSoundFile::Event_EdgedNTaken,
                                                DefineSoundFile::Event_AppealAndOut };
// In a replay these give way to the boundary clips. Event_HitLegBallToOff isn't listed, so its
// replay still uses the rows of the table.
constexpr std::string_view BoundaryEvents[] = { DefineSoundFile::Event_Four, DefineSoundFile::Event_MidWicketFour,
                                                DefineSoundFile::Event_EdgedAnd4, DefineSoundFile::Event_Six,
                                                DefineSoundFile::Event_LongSix };

bool GetIsAmong(std::span<const std::string_view> events, std::string_view event)
{
    return std::ranges::find(events, event) != events.end();
}
}

void CommentaryManager::PlayCommentary(std::string_view event)
{
    // Whoever speaks first is left to finish; the new event is dropped, not queued.
    if (IsCommentaryIsPlaying())
        return;
    // Two wickets in a row before this one make it the third. While the decision can still be
    // reviewed the hat-trick isn't announced, and the event gets its ordinary row.
    if (!isReplay && now.wicketsInARow == 2 && !memory.ball.isReviewable && GetIsAmong(WicketEvents, event))
        PlayCommentaryWithFIleName(DefineSoundFile::BowlerHatrick);
    else if (isReplay && GetIsAmong(BoundaryEvents, event))
        PlayReplayOfBoundary();
    else
        PlayTableRow(event);
}

void CommentaryManager::PlayReplayOfBoundary()
{
    // For a six the edge makes no difference; only the replay of a four asks about it.
    PlayCommentaryWithFIleName(memory.ball.isSix ? clips.GetLongSixCommentarySequence()
                                                 : clips.GetBoundaryCommentarySequence(memory.ball.bBatOnEdged));
}

void CommentaryManager::PlayTableRow(std::string_view event)
{
    // These views point into the rows of the table, so the table must stay unchanged until the
    // choice is made.
    std::vector<std::string_view> specificCommentary;
    // A replay is recognised by SectionName, whereas live play leaves out rows by
    // OccuringCondition. NA marks a row without a clip.
    for (const CommentaryData& row : GameDataReader::Instance().GetCommentaryData())
        if (row.EventName == event && row.FileName != "NA" &&
            (isReplay ? row.SectionName == "Replay" : row.OccuringCondition != "Replay"))
            specificCommentary.push_back(row.FileName);
    // Remembered separately for live play and replay, and kept as a string of its own, so it
    // doesn't depend on the table. The entry is created at the first request.
    std::string& last = m_LastRows[{ std::string(event), isReplay }];
    // With a single row the last words are kept, or the event would fall silent every second time.
    if (specificCommentary.size() > 1)  // never the same words twice running
        std::erase(specificCommentary, last);
    if (specificCommentary.empty())
        return;

    // Relies on Int leaving out its upper bound: three rows give the indices 0 to 2.
    last = specificCommentary[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(specificCommentary.size())))];
    PlayCommentaryWithFIleName(last);
}
