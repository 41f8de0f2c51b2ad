/*
 * Picks at most one line to say before a ball by asking a fixed series of topics, each of which
 * checks the situation and calls Say. The first line said sets m_IsBusy, and every later one is
 * dropped. Marks in CommentaryMemory, kept for the over, the innings or longer, stop a topic from
 * repeating itself; Once tests and sets them in one step. A change of over must be handled before
 * any topic runs, since this clears marks and flags that the topics read. The power play functions
 * at the end depend on nothing but their arguments.
 */
#include "presentation/commentary/BetweenBalls.h"

#include "engine/Random.h"
#include "presentation/commentary/ClipSequences.h"
#include "presentation/commentary/CommentaryMemory.h"
#include "presentation/commentary/CommentarySituation.h"
#include "presentation/commentary/DefineSoundFile.h"

namespace
{
namespace Names = DefineSoundFile;

constexpr float SlowRunRate  = 6;
constexpr float BriskRunRate = 8;
constexpr float SteepRunRate = 10;

struct FieldTopic
{
    std::string_view           clip;
    std::array<FielderType, 3> places;
};
// A topic with fewer than three places repeats one. An entry left out would become the enumerator
// of value 0, and a fielder there could match by mistake.
constexpr FieldTopic FieldTopics[] = {
    { Names::FielderSlipInPlace, { FielderType::Slip1, FielderType::Slip2, FielderType::Slip3 } },
    { Names::FielderDeepExtraCover,
      { FielderType::DeepExtraCover1, FielderType::DeepExtraCover2, FielderType::DeepExtraCover3 } },
    { Names::FielderExtraCover, { FielderType::ExtraCover2, FielderType::ExtraCover2, FielderType::ExtraCover2 } },
    { Names::FielderAtCover, { FielderType::Cover3, FielderType::Cover3, FielderType::Cover3 } },
    { Names::FielderDeepPoint, { FielderType::DeepPoint1, FielderType::DeepPoint2, FielderType::DeepPoint3 } },
    { Names::FielderAtPoint, { FielderType::Point2, FielderType::Point4, FielderType::Point4 } },
};
constexpr FieldTopic LongLegTopic{ Names::LongLegSection1,
                                   { FielderType::LongLeg1, FielderType::LongLeg2, FielderType::LongLeg3 } };
// The line for a field without a fielder there.
constexpr FieldTopic FineLegTopic{ Names::FielderNoFineLeg,
                                   { FielderType::FineLeg1, FielderType::FineLeg2, FielderType::ShortFineLeg1 } };

// True the first time only.
bool Once(bool& isDone)
{
    // Sets the mark even if the line is then dropped. Callers therefore put Once last in a
    // condition, so that a topic which doesn't apply leaves its mark unspent.
    return !std::exchange(isDone, true);
}

class TopicsBetweenBalls
{
public:
    TopicsBetweenBalls(const CommentarySituation& now, CommentaryMemory& memory, ClipSequences& clips, bool isBusy,
                       Random& random)
        : m_Now(now)
        , m_Memory(memory)
        , m_Clips(clips)
        , m_Random(random)
        , m_IsBusy(isBusy)
    {}

    std::optional<CommentaryLine> Choose()
    {
        using Self = TopicsBetweenBalls;

        ResetVariablesAfterOver();
        PlayNewballTakenSection1();
        CommentaryInLastBallOfInnings();
        CommentaryInLastBallOfDay();
        PlayCommentaryInRain();
        // These are skipped altogether once a line is chosen, so their marks stay unspent for a
        // later ball. The topics outside this loop run even when he is busy, and some can spend
        // their marks unheard.
        for (const auto topic :
             { &Self::CommentaryAfterNoBall, &Self::ManualFieldingChange, &Self::MissTheBallInSection1, &Self::RunOutCommentary,
               &Self::PlayCommentaryDefenceInSection1, &Self::BatsmanPlayFirstBallInInning,
               &Self::BatsmanPlayFirstBallInHisBatting, &Self::PlayCommentaryAfterBoundary, &Self::PowerPlayAftreABall,
               &Self::BowlerAfterAWicket, &Self::_2ndInningRRMoreThan10, &Self::CommentesOnFielding,
               &Self::CommentaryAboutFieldingPosition, &Self::BowlerStride, &Self::GoodFieldByCaptan,
               &Self::In1stInningAfter5Over })
            if (!m_IsBusy)
                (this->*topic)();
        CommentaryLongLegSection1();
        if (m_Memory.ball.bEdgeNBowled)
            Say(Names::EdgedNStumpSection1);
        else if (m_Memory.ball.bInsideEdged && !m_IsBusy && Once(m_Memory.innings.hasPraisedEdge))
            Say(Names::InsideEdgeSection1);
        return m_Line;
    }

private:
    void Say(CommentaryLine line)
    {
        if (!std::exchange(m_IsBusy, true))
            m_Line = line;
    }
    void Say(std::string_view clip) { Say(CommentaryLine::Clip(clip)); }
    void SayEvent(std::string_view event) { Say(CommentaryLine::Event(event)); }

    // Compares the completed overs with so many tenths of the innings.
    auto CompareOversWith(int tenths) const { return 10 * m_Now.GetOvers() <=> tenths * m_Now.totalOvers; }
    bool GetIsOverEven() const { return m_Now.GetOvers() % 2 == 0; }
    bool GetIsManned(const FieldTopic& topic) const
    {
        return std::ranges::find_first_of(m_Now.field, topic.places) != m_Now.field.end();
    }

    float GetAskingRate() const
    {
        // One run more than par is wanted: with par 160, 100 on the board and 36 balls left it is
        // 61 * 6 / 36, about 10.2 an over. With no balls left the divisor is 1.
        return static_cast<float>((m_Now.parScore - m_Now.runs + 1) * BallsPerOver) /
               static_cast<float>(std::max(m_Now.ballsLeft, 1));
    }

    // As on the score board: 12.3 overs are twelve and a half.
    float GetRunRate() const
    {
        return static_cast<float>(m_Now.runs * BallsPerOver) / static_cast<float>(std::max(m_Now.balls, 1));
    }

    // Forgets the last ball, which belongs to another over and bowler, but for a wicket: BowlerAfterAWicket speaks of it.
    void ResetVariablesAfterOver()
    {
        if (std::exchange(m_Memory.rememberedOver, m_Now.GetOvers()) == m_Now.GetOvers())
            return;
        m_Memory.over     = {};
        BallMemory& ball  = m_Memory.ball;
        ball.bEdgeNBowled = ball.bInsideEdged = ball.isNoBall = ball.isLastBallBoudary = ball.bGoodFieldPlacement =
            ball.isMissTheBall                                                         = false;
    }

    void PlayNewballTakenSection1()
    {
        if (m_Memory.ball.bTakenNewBall)
            Say(m_Clips.GetNewballTakenSequence());
    }

    void CommentaryInLastBallOfInnings()
    {
        // The mark keeps the line from being repeated if ballsLeft is still 1 at the next call.
        if (!m_Now.isTest && m_Now.ballsLeft == 1 && Once(m_Memory.innings.hasMentionedLastBall))
            Say(Names::LastBallOfInningSection1);
    }

    void CommentaryInLastBallOfDay()
    {
        // Sessions count from 0 through the match: with three a day, 2, 5 and 8 would be the last
        // ones.
        const bool isLastSession = (m_Now.session + 1) % Defines::testSessionsInADay == 0;
        if (m_Now.isTest && isLastSession && m_Now.ballsLeftInSession == 1 && m_Now.GetBallInOver() == BallsPerOver - 1)
            Say(Names::LastBallOfDay);
    }

    void PlayCommentaryInRain()
    {
        if (!m_Now.isRaining)
        {
            // Dry weather makes both rain lines available again for the next shower. bAfterRain is
            // cleared as it is read, so the line about it comes once, or is lost if he is busy.
            m_Memory.bRainFirstBall = m_Memory.bRainThirdBall = false;
            if (std::exchange(m_Memory.bAfterRain, false))
                Say(Names::After_Rain);
        }
        else if (m_Now.GetBallInOver() == 0 && Once(m_Memory.bRainFirstBall))
            Say(Names::Rain1);
        else if (m_Now.GetBallInOver() == 3 && Once(m_Memory.bRainThirdBall))
            Say(Names::Rain2);
    }

    void CommentaryAfterNoBall()
    {
        if (m_Memory.ball.isNoBall && !m_Memory.ball.isDeadBall && m_Now.GetBallInOver() != 0)
            Say(m_Now.isTest ? CommentaryLine::Clip(Names::NoBallSection1)
                             : CommentaryLine::Event(Names::Event_NoBallInSection1));
    }

    void ManualFieldingChange()
    {
        if (!m_Now.isTest && m_Memory.ball.bManualFieldingChange)
            Say(Names::UnOrthodoxFIeldingSet);
    }

    void MissTheBallInSection1()
    {
        if (m_Memory.ball.isMissTheBall && !m_Memory.ball.isWicket)
            Say(m_Clips.GetAfterMissCommentarySequence(m_Now));
    }

    void RunOutCommentary()
    {
        if (m_Memory.ball.isRunOut)
            SayEvent(Names::Event_RunOutInSection1);
    }

    void PlayCommentaryDefenceInSection1()
    {
        if (m_Now.isTest && m_Memory.ball.isDefence && !m_Memory.ball.isWicket)
            Say(m_Clips.GetDefenceCommentarySequenceSection1Testmatch());
    }

    void BatsmanPlayFirstBallInInning()
    {
        const bool isFirst = m_Now.balls == 0 && m_Now.runs == 0;  // not after a wide or a no-ball
        if (isFirst && Once(m_Memory.innings.m_bFirstBallInInning))
            SayEvent(Names::Event_BatsmanFacingFirstBallInnings);
    }

    void BatsmanPlayFirstBallInHisBatting()
    {
        // The very first ball of the innings belongs to the topic before this one. The mark is the
        // over's, so a second new batsman in the same over gets no line.
        if (m_Now.strikerBalls == 0 && m_Now.balls != 0 && Once(m_Memory.over.bFirstBallInBatsman))
            SayEvent(Names::Event_BatsmanFacingHisFirstBall);
    }

    void PlayCommentaryAfterBoundary()
    {
        if (m_Memory.ball.isLastBallBoudary && m_Now.GetBallInOver() != 0)
            Say(m_Clips.GetAfterBoundaryCommentarySequence(m_Now));
    }

    void PowerPlayAftreABall()
    {
        // After a first power play of 6 overs the event comes at 6.0 and the clip at 6.2, each
        // once an innings. A super over and lengths without a power play have neither.
        const int overs = GetFirstPowerPlayOvers(m_Now.scheduledOvers);
        if (m_Now.isTest || m_Now.isSuperOver || overs == 0 || m_Now.GetOvers() != overs)
            return;
        if (m_Now.GetBallInOver() == 0 && CalculatePowerPlay(m_Now.totalOvers, m_Now.balls) >= 2 &&
            Once(m_Memory.innings.m_bPowerPlayCommentary))
            SayEvent(Names::Event_PowerPlayAfterFirstBall);
        else if (m_Now.GetBallInOver() == 2 && Once(m_Memory.innings.hasMentionedOpenField))
            Say(Names::FieldingOpenAfterPowerPlay);
    }

    void BowlerAfterAWicket()
    {
        // With limited overs he speaks at the start of an over, which works because
        // ResetVariablesAfterOver leaves isWicket alone. In Tests it is during the over, with
        // isEnglish set, and not after a catch. Before the first ball of an innings there is no
        // wicket in it to speak of.
        if (!m_Memory.ball.isWicket || m_Now.balls == 0)
            return;
        if (!m_Now.isTest && m_Now.GetBallInOver() == 0)
            SayEvent(Names::Event_BowlerAfterWicket);
        else if (m_Now.isTest && m_Now.GetBallInOver() != 0 && m_Now.isEnglish && !m_Memory.ball.isCaught)
            Say(m_Clips.GetAfterWicketSequence());
    }

    void _2ndInningRRMoreThan10()
    {
        if (m_Now.innings != 1 || m_Now.isTest)
            return;
        // Exact tenths, so some lengths miss them: 20 overs give 10, 14 and 18 completed overs,
        // but 5 overs give none, as 10 * overs can't be 25, 35 or 45.
        const bool isMoment = CompareOversWith(5) == 0 || CompareOversWith(7) == 0 || CompareOversWith(9) == 0;
        // In a ten-over innings this and the last over can meet after 9 overs. The steep rate is
        // then the line that is heard, and the last over's mark is spent as well.
        if (isMoment && GetAskingRate() > SteepRunRate && Once(m_Memory.over.bMoreRRSecondINN))
            SayEvent(Names::Event_SecondInningMoreRR);
        // A super over is the only one, so it isn't announced as the last.
        if (!m_Now.isSuperOver && m_Now.GetOvers() == m_Now.totalOvers - 1 && Once(m_Memory.over.bInLastOver))
            SayEvent(Names::Event_LastOver);
    }

    void CommentesOnFielding()
    {
        if (GetIsOverEven() && Once(m_Memory.over.bCommentsOnFielding))
            Say(Names::BowlerExtraCare);
    }

    void CommentaryAboutFieldingPosition()
    {
        std::vector<std::string_view> clips;
        for (const FieldTopic& topic : FieldTopics)
            if (GetIsManned(topic))
                clips.push_back(topic.clip);
        // Int has to exclude its upper bound here: three clips need an index from 0 to 2. With
        // nobody at these places the mark stays unspent.
        if (!clips.empty() && Once(m_Memory.over.isFieldingChange))
            Say(clips[static_cast<std::size_t>(m_Random.Int(0, static_cast<int>(clips.size())))]);
    }

    void BowlerStride()
    {
        constexpr int LastOfTopOrder = 6;

        InningsMemory& innings   = m_Memory.innings;
        const bool     isSpinner = m_Now.GetIsSpinner();
        // More than three tenths of the innings: from 7 completed overs in 20. Spin and pace have
        // a mark each, so each kind gets its line once an innings.
        if (!m_Now.isTest && m_Now.strikerOrder <= LastOfTopOrder && CompareOversWith(3) > 0 &&
            Once(isSpinner ? innings.bBowlerStrideSpin : innings.bBowlerStrideFast))
            Say(isSpinner ? Names::BowlerRuthlessSpinBwler : Names::BowlerRuthlessFastBwler);

        // Reached after the line above too, so this mark can be spent while that line is the one
        // heard. Later calls in the over go on to the plan or the slower ball.
        if (Once(m_Memory.over.bFavoriteEnd))
            Say(Names::BowlerFavoriteEnd);
        else if (GetIsOverEven() || isSpinner)
            TalkOfBowlersPlan();
        else if (Once(m_Memory.over.hasWarnedOfSlowerBall))
            Say(Names::BowlerSlowerBall);
    }

    void TalkOfBowlersPlan()
    {
        // The mark for the short ball lies outside the over's and the innings' marks, so a new
        // over doesn't bring that line back.
        InningsMemory& innings = m_Memory.innings;
        if (m_Now.GetBallInOver() == 0 && CompareOversWith(4) > 0 && m_Now.bowlerType == Defines::BowlerType::kFast &&
            Once(innings.hasMentionedChinMusic))
            Say(Names::FastBowlerChinMusic);
        else if (!m_Now.isTest && CalculatePowerPlay(m_Now.totalOvers, m_Now.balls) == 1 &&
                 Once(innings.hasMentionedAttackingField))
            Say(Names::AggressiveField);
        else if (!m_Now.GetIsSpinner() && Once(m_Memory.bFastBowlerShortBall))
            Say(Names::FastBowlerShortBall);
    }

    void GoodFieldByCaptan()
    {
        if (m_Memory.ball.bGoodFieldPlacement && Once(m_Memory.over.hasPraisedField))
            Say(Names::GoodFieldPlacement);
    }

    void In1stInningAfter5Over()
    {
        constexpr int BallsToJudgeASide = 36, BallsToJudgeABatsman = 5;

        InningsMemory& innings = m_Memory.innings;
        const bool     isSlow  = GetRunRate() < SlowRunRate;
        // He needs 5 balls and at least one run, but less than a run a ball: 4 off 9 counts, 0 off
        // 9 doesn't.
        const bool     isStruggling =
            m_Now.strikerBalls >= BallsToJudgeABatsman && m_Now.strikerRuns > 0 && m_Now.strikerRuns < m_Now.strikerBalls;
        // The order decides. A slow side is mentioned from 36 balls on, which at that point means
        // fewer than 36 runs. The third case alone is open to Tests. The last takes over from the
        // middle of the innings, 10 of 20 overs.
        if (!m_Now.isTest && isSlow && m_Now.balls >= BallsToJudgeASide && Once(innings.bInMatchLessRRMidOver))
            SayEvent(Names::Event_HalfOfMatchLessRR);
        else if (!m_Now.isTest && m_Now.innings == 0 && CompareOversWith(8) == 0 && m_Now.GetBallInOver() == 1)
            SayEvent(Names::Event_HalfOfMatch);
        else if (CompareOversWith(1) > 0 && isSlow && isStruggling && Once(innings.bInMatchLessRR))
            Say(Names::TimingBallPerfaction);
        else if (!m_Now.isTest && CompareOversWith(5) >= 0)
            TalkOfSecondHalf();
    }

    void TalkOfSecondHalf()
    {
        InningsMemory& innings    = m_Memory.innings;
        OverMemory&    over       = m_Memory.over;
        const float    rate       = GetRunRate();
        // The caller lets in the exact half too: at 10 of 20 overs this is false, at 11 true.
        const bool     isPastHalf = CompareOversWith(5) > 0;
        const float    parRate    = static_cast<float>(m_Now.parScore) / static_cast<float>(std::max(m_Now.totalOvers, 1));
        // A spent mark lets the next case have its turn, so later balls work down the list. Below
        // 8 an over, even and odd overs have separate marks and clips; exactly 8 is neither below
        // nor above. The chase compares a rounded rate: with par 164 in 20 overs, which is 8.2, an
        // asking rate of 8.4 rounds to 8 and passes.
        if (rate < SlowRunRate && Once(innings.bInMatchLessRRCreateChance))
            Say(Names::CreateChances);
        else if (GetIsOverEven() && rate < SlowRunRate && Once(innings.bInMatchLessRRCreateChance1))
            Say(Names::ShouldUpRunRate);
        else if (isPastHalf && rate < BriskRunRate &&
                 Once(GetIsOverEven() ? over.bInMatchLessThan8RR : over.bInMatchLessThan8RR1))
            Say(GetIsOverEven() ? Names::GoodFieldingSide : Names::NotEnoughSinglesNDouble);
        else if (isPastHalf && GetIsOverEven() && rate > BriskRunRate && Once(over.bInMatchMoreRR))
            SayEvent(Names::Event_HalfOfMatchMoreRR);
        else if (CompareOversWith(7) >= 0 && Once(innings.bPitchHelpBowler))
            Say(Names::MatchEnding);
        else if (isPastHalf && m_Now.innings == 0 && Once(innings.bScoreInMind))
            Say(Names::scoreInMind);
        else if (m_Now.innings == 1 && std::nearbyint(GetAskingRate()) < parRate && Once(over.hasPraisedChase))
            Say(Names::WellManageReqRunRate);
    }

    void CommentaryLongLegSection1()
    {
        // Without the check for an empty field, every place would look unmanned and he would speak
        // of a missing fine leg.
        if (m_Now.GetIsSpinner() || m_Now.field.empty())
            return;
        if (!GetIsManned(LongLegTopic))
            CommentaryNoFineLeg();
        else if (Once(m_Memory.over.bLongLegCommentarySection1))
            Say(LongLegTopic.clip);
    }

    void CommentaryNoFineLeg()
    {
        // Busy is tested before the mark, which lasts the innings, so a line that can't be heard
        // doesn't spend it.
        if (!m_IsBusy && !GetIsManned(FineLegTopic) && Once(m_Memory.innings.hasMissedFineLeg))
            Say(FineLegTopic.clip);
    }

    const CommentarySituation&    m_Now;
    CommentaryMemory&             m_Memory;
    ClipSequences&                m_Clips;
    Random&                       m_Random;
    bool                          m_IsBusy;
    std::optional<CommentaryLine> m_Line;
};
}

std::optional<CommentaryLine> ChooseLineBetweenBalls(const CommentarySituation& now, CommentaryMemory& memory,
                                                     ClipSequences& clips, bool isBusy, Random& random)
{
    return TopicsBetweenBalls(now, memory, clips, isBusy, random).Choose();
}

// In a match of two overs the restrictions never ease.
int GetFirstPowerPlayOvers(int scheduledOvers)
{
    switch (scheduledOvers)
    {
    case 5: return 2;
    case 10: return 3;
    case 20: return 6;
    case 50: return 10;
    default: return 0;
    }
}

int CalculatePowerPlay(int totalOvers, int balls)
{
    constexpr int OneDayOvers = 50, FirstDeathOver = 40;

    const int overs     = balls / BallsPerOver;
    const int powerPlay = GetFirstPowerPlayOvers(totalOvers);
    // Has to come before the test for 0, which GetFirstPowerPlayOvers returns for both of these
    // lengths.
    if (totalOvers == 1 || totalOvers == 2)
        return 3;
    if (powerPlay == 0 || overs > totalOvers)
        return 0;
    if (overs < powerPlay)
        return 1;
    // In 50 overs, 60 to 239 balls give 2, and 240 or more give 3. In 20 overs, 3 follows the
    // first power play directly, from 36 balls on.
    return totalOvers == OneDayOvers && overs < FirstDeathOver ? 2 : 3;
}
