// Comments between the balls: the toss, new batsmen and bowlers, milestones and breaks.

#include "presentation/commentary/CommentaryManager.h"
#include "presentation/commentary/DefineSoundFile.h"

namespace
{
struct Milestone
{
    // The lowest score that counts; GetHasJustReached accepts the nine above it too.
    int              runs;
    std::string_view clip;
};
// Fifty isn't here because it has a cycle of its own. A score without an entry, such as 350, gets
// no line.
constexpr Milestone SpokenMilestones[] = {
    { 100, DefineSoundFile::Batsman100 }, { 150, DefineSoundFile::Batsman150 }, { 200, DefineSoundFile::Batsman200 },
    { 250, DefineSoundFile::Batsman250 }, { 300, DefineSoundFile::Batsman300 }, { 400, DefineSoundFile::Batsman400 },
    { 500, DefineSoundFile::Batsman500 },
};

// A window of ten, because one hit can jump past the round number: a six on 98 gives 104, which
// still counts as 100. At 110 it is over.
bool GetHasJustReached(int runs, int milestone)
{
    return runs >= milestone && runs < milestone + 10;
}

// The list may be a temporary, since the returned view points to the literal and not into the
// list.
std::string_view AnyClipOf(const ClipCycle& clips)
{
    return clips.Any(Random::Other());
}
}

void CommentaryManager::PlayTossCommentry()
{
    PlayCommentaryWithFIleName(AnyClipOf({ "comm_captainsincentre", "comm_captainswithumpire", "comm_tosstime" }));
}

void CommentaryManager::PlayTossResult(bool isHeadsCalled, bool isHeads, bool isWon)
{
    using namespace DefineSoundFile;
    const std::string_view afterHeads = isHeads ? TossHeadIsCallAndHead : TossHeadIsCallAndTail;
    const std::string_view afterTails = isHeads ? TossTailIsCallAndHead : TossTailIsCallAndTail;
    // Two clips in turn: first the call together with how the coin fell, then whether the toss was
    // won.
    PlayCommentarySequence(isHeadsCalled ? afterHeads : afterTails, isWon ? TossWon : TossLoss);
}

void CommentaryManager::PlayFielderEntryCommentry()
{
    PlayCommentaryWithFIleName(AnyClipOf({ "comm_playersgettingontoground", "comm_fldersbatsmenmrchingontogrnd" }));
}

void CommentaryManager::StartSessionInCutScene()
{
    // Only before the first ball of a session, so showing the scene again later in the session
    // says nothing.
    if (!now.isTest || now.ballsInSession != 0)
        return;
    if (now.session % Defines::testSessionsInADay != 0)
        PlayCommentaryWithFIleName(clips.GetSessionStartSequence());
    else
        PlayCommentaryWithFIleName(clips.GetDayWelcome(now.session / Defines::testSessionsInADay + 1, Random::Other()));
}

void CommentaryManager::SelectedBowlerIntoTheAttack()
{
    using namespace DefineSoundFile;
    constexpr float ChinMusicChance = 0.3f;

    // The first balls of the first two overs, when each opening bowler comes on for the first
    // time.
    const bool isOpening = now.balls == 0 || now.balls == BallsPerOver;
    // Relies on the order of BowlerType: only a type that ranks above the previous one is
    // announced as a change.
    const bool isNoChange =
        isOpening || (m_PreviousBowlerType != Defines::BowlerType::kNone && m_PreviousBowlerType >= now.bowlerType);
    if (now.GetIsSpinner())
        PlayCommentaryWithFIleName(isNoChange ? SpinnIntoAttack : ChangeSpinnIntoAttack);
    else if (!isOpening && Random::Other().Part() < ChinMusicChance)
        PlayCommentaryWithFIleName(FastBowlerChinMusic);
    else
        PlayCommentaryWithFIleName(isNoChange ? PaceIntoAttack : ChangePaceIntoAttack);
    // Stored last, since the comparison above needs the bowler before.
    m_PreviousBowlerType = now.bowlerType;
}

void CommentaryManager::CaptanTalkToBowler()
{
    // Also relies on the order of BowlerType: outside Tests, kMedium and the types below it get
    // the second line.
    PlayCommentaryWithFIleName(now.isTest || now.bowlerType > Defines::BowlerType::kMedium
                                   ? DefineSoundFile::CaptanTalkToBowler1
                                   : DefineSoundFile::CaptanTalkToBowler2);
}

void CommentaryManager::PlayCommentaryBasedOnCentury(int iRuns, bool isLegend)
{
    // Unlike the windows of ten, this one lasts up to 99, so the caller has to choose the moment.
    const bool isFifty = iRuns >= 50 && iRuns < 100;
    // A legend has words of his own only for 50, 100 and 200. At 150 or 300 he falls through to
    // the milestones for everybody, whose windows don't overlap, so at most one clip is played.
    if (isLegend && isFifty)
        PlayCommentaryWithFIleName(AnyClipOf({ "comm_elvane_batsman50_01", "comm_elvane_batsman50_02",
                                               "comm_elvane_batsman50_03", "comm_elvane_batsman50_04" }));
    else if (isLegend && GetHasJustReached(iRuns, 100))
        PlayCommentaryWithFIleName(
            AnyClipOf({ "comm_elvane_batsman100_01", "comm_elvane_batsman100_02", "comm_elvane_batsman100_03" }));
    else if (isLegend && GetHasJustReached(iRuns, 200))
        PlayCommentaryWithFIleName("comm_elvane_Batman200");
    else if (isFifty)
        PlayCommentaryWithFIleName(clips.GetBatsman50Sequence());
    else
        for (const Milestone& milestone : SpokenMilestones)
            if (GetHasJustReached(iRuns, milestone.runs))
                PlayCommentaryWithFIleName(milestone.clip);
}

void CommentaryManager::PlayBackToPavilion(int runs)
{
    // A century in a Test comes first, whoever is batting and in either language.
    if (now.isTest && runs >= 100)
        PlayCommentaryWithFIleName(DefineSoundFile::BatsmanOutOverthe100);
    else if (now.isTest && now.isComputerBatting && now.isEnglish)
        PlayCommentaryWithFIleName(clips.GetBackToPavilianSequence());
    else
        PlayCommentary(DefineSoundFile::Event_BackToPavilion);
}

void CommentaryManager::PlayLunchLine()
{
    if (!IsHindiCommentaryPlay())
        PlayCommentaryWithFIleName(clips.GetLunchSequence());
}

void CommentaryManager::PlayStudioScript()
{
    StopSound();
    // The script is asked for only if the transition was accepted, so a refused one doesn't use up
    // a turn. An innings value of 1 means the second innings.
    if (PlayCommentaryWithCommonFolder(DefineSoundFile::IntroTransition))
        Play(FindClip(Folder::Common,
                      now.innings == 1 ? clips.GetStudioSecondHalfCommentary() : clips.GetStudioFirstHalfCommentary()));
}

void CommentaryManager::PlayWinnersWords(Defines::Nationality home)
{
    constexpr float SecondsToAward = 5.3f;

    StopSound();
    // The clip is taken now and heard 5.3 seconds later. The sound is stopped first, so that an
    // earlier line doesn't run on into the award.
    StartCorutine(SecondsToAward, CommentaryLine::Clip(clips.GetPresentationSequence(home)));
}
