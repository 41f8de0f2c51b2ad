// The comments on one ball, from the moment before it to the running after it.

#include "presentation/commentary/CommentaryManager.h"
#include "core/logging/LoggerUtil.h"
#include "core/sound/SoundManager.h"
#include "engine/time/Routine.h"
#include "presentation/commentary/BetweenBalls.h"
#include "presentation/commentary/DefineSoundFile.h"

#include <fmt/format.h>

namespace
{
// Real seconds from an event to its line
constexpr float m_fCatchDelay       = 1;
constexpr float m_fBowledDelay      = 1;
// Serves both the edged ball that is caught and the edged ball that is not.
constexpr float m_fEdgeDelay        = 1;
constexpr float m_fSingleDelay      = 2;
constexpr float m_fDoubleDelay      = 1;
constexpr float m_fTrippleDelay     = 1;
constexpr float CutOffDelay         = 1.8f;  // for a ball that went straight to a fielder
constexpr float m_fLeaveDelay       = 2;
constexpr float m_fMissDelay        = 2;
// Slightly longer than CutOffDelay. If both lines are set up at the same moment, the one about the
// fielder comes first and the one about the defence can see that somebody is speaking.
constexpr float m_fDefence          = 2;
constexpr float m_fNoballBowled     = 2;
constexpr float m_fNoballCaught     = 2;
constexpr float StudioBreathSeconds = 0.2f;

// The comparison is strict: a six of exactly 89 metres is an ordinary one, a six of 90 is long.
constexpr float LongSixMetres    = 89;  // from the middle, as the replay counts them: one six in ten; none reaches 100
// Only looked at live, and only after the edge, the flick and the shot against the line have been
// ruled out.
constexpr float GroundFourMetres = 36;  // from the middle: a ball that lands nearer than this is a four along the ground

// Both ends are excluded, and the range can't pass through 360, so from has to be smaller than to.
// With 90 and 160, 90 fails and 91 passes.
bool GetIsBetween(float degrees, float from, float to)
{
    return degrees > from && degrees < to;
}
}

void CommentaryManager::ResetData()
{
    // Sound and waiting lines are stopped before the memory is cleared. A waiting line checks
    // flags such as isCaught, and on a cleared memory it would find them false and speak about the
    // old match. The clips are left alone, so their order carries on.
    StopSound();
    CancelDelayedLines();
    memory                         = {};
    studio                         = {};
    stopCommentaryAfterMatchFinish = false;
    // With kNone there is no earlier bowler to compare with, so SelectedBowlerIntoTheAttack calls
    // it no change only in the opening overs.
    m_PreviousBowlerType           = Defines::BowlerType::kNone;
}

// Narrower than ResetData: the studio, the previous bowler type and the rest of the memory survive
// the change of innings.
void CommentaryManager::ResetCommentaryAfterInning()
{
    memory.ball           = {};
    memory.innings        = {};
    // Overs count from 0 or more, so -1 can't be mistaken for a real one.
    memory.rememberedOver = -1;
}

// Runs before each ball, in a fixed order: the studio gets its chance first, then a line between
// the balls is chosen, and the memory of the last ball is cleared at the end.
void CommentaryManager::EveryBallCycle(const CommentarySituation& situation)
{
    if (stopCommentaryAfterMatchFinish)
        return;
    // Stored because routines and delayed lines read it long after this call. They see the
    // situation at the time they speak, not at the time they were set up.
    now = situation;
    if (!GetIsSilenced())
        if (std::optional<std::string> clip = studio.BeforeBall(now, clips))
        {
            // The old conversation is stopped before the handle is overwritten; otherwise two
            // routines could talk in turn over the same studio state.
            StopRoutine(m_StudioRoutine);
            m_StudioRoutine = StartRoutine(PlayCommentatorSequence(std::move(*clip)));
        }
    // The choice still needs memory.ball from the last ball, and it is told whether somebody is
    // speaking once the studio has had its chance to start.
    if (const std::optional<CommentaryLine> line =
            ChooseLineBetweenBalls(now, memory, clips, IsCommentaryIsPlaying(), Random::Other()))
        Say(*line);
    // Has to come last, as the steps above read it. This also rearms the flags that allow a sound
    // once a ball, such as bSnicoPlay.
    memory.ball = {};
}

// Speaks firstClip, then asks the studio for the next clip until it has none. The string is taken
// by value because the routine goes on after its caller has returned, when a reference would point
// to nothing.
Routine CommentaryManager::PlayCommentatorSequence(std::string firstClip)
{
    const auto getIsSilent = [this] { return !GetIsSpeaking(); };
    for (std::optional<std::string> clip = firstClip; clip; clip = studio.GoOn(now))
    {
        // The breath falls both before and after a clip, so two clips of one conversation are at
        // least 0.2 + 0.2 = 0.4 seconds apart.
        co_await Until(getIsSilent);
        co_await Seconds(StudioBreathSeconds);
        // The floor may have been lost during the wait, so it is checked again just before
        // speaking.
        if (!studio.GetHasFloor())
            co_return;
        Play(FindLine(*clip));
        co_await Until(getIsSilent);
        co_await Seconds(StudioBreathSeconds);

        // Read before EndConversation, so that a conversation which reached its own end isn't
        // taken for one that was interrupted.
        const bool hasGivenWay = !studio.GetHasFloor() || GetIsSilenced();
        if (studio.GetIsAtEnd(now.isEnglish))
            studio.EndConversation();
        if (hasGivenWay)
            TellWhyStudioStopped();
        if (!studio.GetHasFloor())
            co_return;
    }
}

// The studio was still speaking when the interrupting line was refused, so it is said now.
void CommentaryManager::TellWhyStudioStopped()
{
    studio.GiveWay();
    const BallMemory& ball = memory.ball;
    // In a replay the event has already been seen live, so nothing is made up for.
    if (isReplay)
        return;
    // PlayCommentaryBasedOnDistance sets this flag before it speaks, so it is true even if the
    // line was refused. In the same way isWicket and isCaught are set before the wicket is
    // announced.
    if (ball.IsBoundaryCommentaryPlayed)
        PlayCommentaryWithFIleName(ball.isSix ? clips.GetSixCommentarySequence() : "comm_four_D_TestMatch");
    else if (ball.isWicket && IsHindiCommentaryPlay())
        PlayCommentaryWithFIleName("shandarWicket");
    else if (ball.isWicket)
        PlayCommentaryWithFIleName(ball.isCaught ? "comm_simplecatchbrill" : "comm_errorjudge");
}

void CommentaryManager::PlayCommentaryBasedOnDistance(const BoundaryHit& hit)
{
    // Speaks at most once live and once in the replay of a ball. It also records what happened,
    // which the replay, the line on the runs and the studio rely on.
    BallMemory& ball = memory.ball;
    studio.GiveWay();
    // Sets the flag and tests its old value in one step. Live and replay have separate flags, or
    // the live comment would silence the one in the replay.
    if (std::exchange(isReplay ? ball.IsReplayBoundaryCommentaryPlayed : ball.IsBoundaryCommentaryPlayed, true))
        return;
    ball.isSix             = hit.isSix;
    ball.isLastBallBoudary = true;
    // PlayCommentaryBasedOnRuns needs this flag to be true, so clearing it keeps the boundary from
    // being counted out as runs as well.
    ball.bRunsTaken        = false;

    const bool isLong = hit.distanceFirstBounce > LongSixMetres;
    if (!hit.isSix)
        PlayFour(hit);
    else if (isReplay)
        PlayCommentary(isLong ? DefineSoundFile::Event_LongSix : DefineSoundFile::Event_Six);
    else
        PlayCommentaryWithFIleName(isLong ? clips.GetLongSixCommentarySequence() : clips.GetSixCommentarySequence());
}

void CommentaryManager::PlayFour(const BoundaryHit& hit)
{
    // The range for a left-hander is that of a right-hander mirrored: 360 - 160 = 200 and 360 - 90
    // = 270.
    const bool isFlicked =
        memory.ball.isFlick && (hit.isRightHanded ? GetIsBetween(hit.degrees, 90, 160) : GetIsBetween(hit.degrees, 200, 270));
    // Mirrored as well, with the sign of pitchedAtX turned round: 220 to 320 becomes 40 to 140. A
    // ball pitched at exactly 0 counts for neither hand.
    const bool isAgainstLine = hit.isRightHanded ? hit.pitchedAtX > 0 && GetIsBetween(hit.degrees, 220, 320)
                                                 : hit.pitchedAtX < 0 && GetIsBetween(hit.degrees, 40, 140);
    // An edge outranks the direction of the shot. In a replay a left-hander skips the second
    // branch and ends at Event_Four, which PlayCommentary turns into a replay clip.
    if (memory.ball.bBatOnEdged)
        PlayCommentary(DefineSoundFile::Event_EdgedAnd4);
    else if ((isFlicked || isAgainstLine) && (hit.isRightHanded || !isReplay))
        PlayCommentary(isFlicked ? DefineSoundFile::Event_MidWicketFour : DefineSoundFile::Event_HitLegBallToOff);
    else if (!isReplay && hit.distanceFirstBounce < GroundFourMetres)
        PlayCommentaryWithFIleName(clips.GetFourCommentarySequence());
    else
        PlayCommentary(DefineSoundFile::Event_Four);
}

void CommentaryManager::PlayCommentaryBasedOnRuns(int iRuns, bool isAI)
{
    BallMemory& ball       = memory.ball;
    // now.balls doesn't include this ball yet. With 20 overs of six balls, 119 gives 120 / 6 = 20,
    // the last ball, while 118 gives 119 / 6 = 19.
    const bool  isLastBall = !now.isTest && now.totalOvers == (now.balls + 1) / BallsPerOver;
    if (iRuns > 0)
        ball.isStraightToFielder = false;  // whatever else is said, the fielder hasn't stopped them
    // The exchange stands last so that the flag is used up only when nothing else forbids the
    // line. After that, a second call for the same ball says nothing.
    if (ball.isCaught || ball.bBoundary || isReplay || isLastBall || iRuns > 3 || !std::exchange(ball.bRunsTaken, false))
        return;

    // Must come before the return for no runs, since an edge is worth a line even then. With isAI
    // set, an edge for one or two gets the ordinary line for the runs.
    if (ball.bBatOnEdged && (!isAI || iRuns == 0 || iRuns == 3))
        return StartCorutine(m_fEdgeDelay, CommentaryLine::Clip(clips.GetEdgedSequence()));
    if (iRuns == 0)
        return;
    // The clip is taken now, so the cycle moves even if the line is dropped later.
    const std::string_view clip  = iRuns == 1   ? clips.GetSingleCommentarySequence()
                                   : iRuns == 2 ? clips.GeDoubleCommentarySequence()
                                                : DefineSoundFile::Get3Runs;
    const float            delay = iRuns == 1 ? m_fSingleDelay : iRuns == 2 ? m_fDoubleDelay : m_fTrippleDelay;
    // The checks wait until the line is due, because a wicket or a boundary may come while the
    // batsmen are still running. The captured view stays valid, as it refers to a constant.
    Later(delay, [this, clip] {
        if (!memory.ball.isCaught && !memory.ball.isWicket && !memory.ball.bBoundary)
            PlayCommentaryWithFIleName(clip);
    });
}

void CommentaryManager::PlayComentaryInSequence()
{
    // isStraightToFielder is read after the delay on purpose: PlayCommentaryBasedOnRuns clears it
    // as soon as a run is scored, and then this line is dropped.
    Later(CutOffDelay, [this] {
        if (IsCommentaryIsPlaying() || !memory.ball.isStraightToFielder || memory.ball.isCaught || memory.ball.isWicket)
            return;
        const bool isOfTest             = now.isTest && now.isComputerBatting;
        memory.ball.bGoodFieldPlacement = !isOfTest;
        PlayCommentaryWithFIleName(isOfTest ? clips.GetStrateToFielderSequence_Testmatch() : clips.GetStraightToFielder());
    });
}

void CommentaryManager::PlayComentaryInDefence()
{
    // Checked after the delay, so a line about the fielder, a catch or a wicket in the meantime
    // takes its place.
    Later(m_fDefence, [this] {
        if (!IsCommentaryIsPlaying() && !memory.ball.isStraightToFielder && !memory.ball.isCaught && !memory.ball.isWicket)
            PlayCommentaryWithFIleName(now.isTest ? clips.GetDefenceCommentarySequenceSection3Testmatch()
                                                  : clips.GetDefenceCommentarySequenceSection3());
    });
}

void CommentaryManager::PlayCommentaryInSection1BasedOnRunning(const RunsMade& runs)
{
    const BallMemory& ball = memory.ball;
    if (ball.isWicket || ball.isDefence || ball.isCaught || ball.bBoundary || runs.isByes || runs.isWinningRun)
        return;

    // Matters only where runs were saved. An extra, an appeal, a hit on the body or a ball
    // straight to a fielder means that the fielding didn't save them.
    const bool wasFielded = !ball.isStraightToFielder && !runs.isExtra && !ball.isAppealToUmpire && !ball.bHitOnBody;
    // With 2 runs offered, 1 taken praises the fielding, 2 the running, and 3 gives
    // EXCELLENTRUNNING. A single when none was offered is good running; 1 of 1 gets no line.
    if (runs.taken < runs.offered && wasFielded)
        PlayCommentary(DefineSoundFile::Event_GoodFieldingSaveRuns);
    else if ((runs.taken == runs.offered && runs.taken >= 2) || (runs.offered == 0 && runs.taken == 1))
        PlayCommentary(DefineSoundFile::Event_GoodRunning);
    else if (runs.taken > runs.offered)
        PlayCommentaryWithFIleName(DefineSoundFile::EXCELLENTRUNNING);
}

void CommentaryManager::CommentaryOnCaught()
{
    BallMemory& ball = memory.ball;
    // A catch off a free hit or a no-ball isn't out, so both cases return before the wicket flags
    // are set and the studio is told to give way.
    if (now.isFreeHit)
        return StartCorutine(m_fNoballCaught, CommentaryLine::Clip(clips.GetCaughtFreehitSequence()));
    if (ball.isNoBall)
        return StartCorutine(m_fNoballCaught, CommentaryLine::Event(DefineSoundFile::Event_WicketOnNoBall));

    // Set before anything is said, because the delayed lines for runs, fielder and defence look at
    // these flags when they fall due.
    ball.isCaught = ball.isWicket = true;
    ball.isMissTheBall            = false;
    studio.GiveWay();
    // The order is the priority: replay, edge, distance, first ball, ordinary catch. After two
    // wickets in a row an edge in a Test goes out as an event and not as a clip, because
    // PlayCommentary can swap only events for the hat-trick line.
    if (isReplay && ball.bBatOnEdged && now.isTest && now.isEnglish)
        PlayCommentaryWithFIleName(clips.GetEdgedSequenceTestMatchReplay());
    else if (isReplay)  // slow motion shows an edge, whoever has caught it
        PlayCommentary(ball.bBatOnEdged ? DefineSoundFile::Event_EdgedNTaken : DefineSoundFile::Event_Caught);
    else if (ball.bBatOnEdged)
        StartCorutine(m_fEdgeDelay, now.isTest && now.wicketsInARow != 2
                                        ? CommentaryLine::Clip(DefineSoundFile::EdgeAndTakenSection3)
                                        : CommentaryLine::Event(DefineSoundFile::Event_EdgedNTaken));
    else if (ball.isOutSideInCircle)
        StartCorutine(m_fCatchDelay, CommentaryLine::Event(DefineSoundFile::Event_CaughtOnDIstance));
    else if (now.balls == 0)
        StartCorutine(m_fCatchDelay, CommentaryLine::Event(DefineSoundFile::Event_OUTFirstBall));
    else
        PlayCommentary(DefineSoundFile::Event_Caught);
}

void CommentaryManager::CommentaryOnBowled()
{
    BallMemory& ball = memory.ball;
    // Not out either, so no wicket is recorded. A no-ball that is also a free hit gets the line
    // for the no-ball.
    if (ball.isNoBall || now.isFreeHit)
        return StartCorutine(m_fNoballBowled, CommentaryLine::Event(ball.isNoBall ? DefineSoundFile::Event_BowledOnNoBall
                                                                                  : DefineSoundFile::FreeHitBowled));
    ball.isWicket      = true;
    ball.isMissTheBall = false;
    ball.bEdgeNBowled  = ball.bBatOnEdged;
    studio.GiveWay();
    if (isReplay && now.isTest)
        return StartCorutine(m_fBowledDelay, CommentaryLine::Clip(DefineSoundFile::BowledInReplay));
    // From the rarest case to the plainest. The first ball of all is also the first of its over,
    // so now.balls == 0 has to be tested before GetBallInOver.
    const std::string_view event = ball.bBatOnEdged           ? DefineSoundFile::Event_EdgedNStump
                                   : now.balls == 0           ? DefineSoundFile::Event_BowledOnFirstBall
                                   : now.GetBallInOver() == 0 ? DefineSoundFile::Event_BowledHisFirstBall
                                                              : DefineSoundFile::Event_Bowled;
    StartCorutine(m_fBowledDelay, CommentaryLine::Event(event));
}

void CommentaryManager::CommentaryOnMiss()
{
    StartCorutine(m_fMissDelay,
                  CommentaryLine::Clip(now.isTest && now.isEnglish ? clips.GetMissTheBallCommentarySequence()
                                                                   : clips.GetAfterMissCommentarySequenceSection3(now)));
}

void CommentaryManager::CommentaryOnLeave(bool hasDucked, bool isDownLegSide)
{
    // Ducking and the leg side make a difference only in a Test. The line for a duck comes at
    // once, the others wait two seconds.
    if (!now.isTest)
        StartCorutine(m_fLeaveDelay, CommentaryLine::Event(DefineSoundFile::Event_BallLeave));
    else if (hasDucked)
        PlayCommentaryWithFIleName(clips.GetDuckShotBallSequence());
    else
        StartCorutine(m_fLeaveDelay,
                      CommentaryLine::Clip(isDownLegSide ? clips.GetBallLeaveLegSideSequence() : clips.GetBallLeaveSequence()));
}

void CommentaryManager::TakenNewBallCutScene()
{
    memory.ball.bTakenNewBall = true;
    PlayCommentaryWithFIleName(DefineSoundFile::NewBallTakenInCutScene);
}

void CommentaryManager::PlaySnickoFile(bool bEdge)
{
    constexpr float DelaySeconds = 0.3f;

    // Once a ball, however often the replay asks; EveryBallCycle clears the flag.
    if (std::exchange(memory.ball.bSnicoPlay, true))
        return;
    // Silences whatever is playing so that the sound of the edge can be heard. PlayHotspotFile
    // doesn't do this.
    StopSound();
    SoundManager::Instance().PlayEventSound(bEdge ? SoundEventID::DRS_Snico_edge : SoundEventID::DRS_Snico_notedge,
                                            DelaySeconds);
}

void CommentaryManager::PlayHotspotFile(bool bEdge)
{
    constexpr float DelaySeconds = 2.6f;

    if (!std::exchange(memory.ball.bHotspotPlay, true))
        SoundManager::Instance().PlayEventSound(bEdge ? SoundEventID::DRS_Hotspot_edge : SoundEventID::DRS_Hotspot_notedge,
                                                DelaySeconds);
}

void CommentaryManager::PlayCommentaryDRS(std::initializer_list<std::string_view> verdicts)
{
    // The words are matched exactly, including upper and lower case, so callers must spell them as
    // here.
    constexpr std::pair<std::string_view, SoundEventID> Verdicts[] = {
        { "NOT HITTING", SoundEventID::DRS_NotHittingOnWicket }, { "HITTING", SoundEventID::DRS_HittingOnWicket },
        { "OUT", SoundEventID::DRS_OriganalDecisionOut },        { "Not OUT", SoundEventID::DRS_OriganalDecisionNotOut },
        { "Change", SoundEventID::DRS_FinalDecisionChange },     { "Same", SoundEventID::DRS_FinalDecisionSame },
    };
    std::vector<SoundEventID> spoken;
    for (const std::string_view verdict : verdicts)
    {
        LoggerUtil::LogError(fmt::format("PlayCommentaryDRS {}", verdict));
        // The sounds follow the order of the argument, not of the table: HITTING, OUT, Same gives
        // three sounds in that order. Words that aren't in the table add nothing.
        for (const auto& [words, sound] : Verdicts)
            if (words == verdict)
                spoken.push_back(sound);
    }
    StopSound();
    SoundManager::Instance().PlaySoundSequence(std::move(spoken));
}
