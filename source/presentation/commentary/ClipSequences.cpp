/*
 * Hands out the names of commentary clips so that they vary. A ClipCycle holds names and a
 * position: Next walks through them in turn and starts again after the last, while Any picks at
 * random without moving. The constructor shuffles many of the cycles once; after that the getters
 * take the next name, and some swap it for a clip that fits the match better. The swap comes after
 * the step, so the cycle moves on even when its name isn't used.
 */
#include "presentation/commentary/ClipSequences.h"

#include "engine/Random.h"
#include "presentation/commentary/CommentarySituation.h"
#include "presentation/commentary/DefineSoundFile.h"

std::string_view ClipCycle::Next()
{
    // Returns the name at the old position and stores the next one: with three names the indexes
    // run 0, 1, 2, 0. The list must not be empty, as the modulo would divide by zero.
    return m_Names[std::exchange(m_Next, (m_Next + 1) % m_Names.size())];
}

std::string_view ClipCycle::Any(Random& random) const
{
    return m_Names[static_cast<std::size_t>(random.Int(0, static_cast<int>(m_Names.size())))];
}

void ClipCycle::Shuffle(Random& random)
{
    random.Shuffle(std::span(m_Names));
}

ClipSequences::ClipSequences(Random& random)
{
    // Cycles not listed, such as m_AfterMiss and m_NoBallName, aren't shuffled here.
    for (ClipCycle* cycle : { &m_FourName,
                              &m_SixName,
                              &m_LongSixName,
                              &m_BoundaryName,
                              &m_SinglesName,
                              &m_DoublesName,
                              &m_DefensiveShotSequence,
                              &m_DefensiveShotSequenceTestMatch,
                              &m_DefensiveSequenceSection1TestMatch,
                              &m_MissTheBallTestMatch,
                              &m_LeaveInTestMatch,
                              &m_LeaveInLegSideTestMatch,
                              &m_DuckShotBall,
                              &m_StrateToFielder_Testmatch,
                              &m_WicketSection1InTestMatch,
                              &m_EdgeAndCatchTestMatchReplay,
                              &m_BackToPavilian,
                              &m_LunchBreakTestMatch,
                              &m_TestMatchSessionStart,
                              &m_TestMatchSessionEnd,
                              &m_TestMatchWelcomeDay1,
                              &m_TestMatchWelcomeDayNext })
        cycle->Shuffle(random);
}

ClipSequences::Name ClipSequences::GetBoundaryCommentarySequence(bool isEdged)
{
    // Taken for an edged ball too, so both cycles move on then.
    const Name praise = m_BoundaryName.Next();
    return isEdged ? m_EdgedInReplay.Next() : praise;
}

ClipSequences::Name ClipSequences::GetNoBallCommentarySequence(bool isTest)
{
    // In Tests there are no free hits.
    const Name name = m_NoBallName.Next();
    return isTest && name == "comm_noballnfreehit" ? "comm_noballcalled" : name;
}

ClipSequences::Name ClipSequences::GetThirdUmpireRunOutFile(int partnership)
{
    constexpr int RunsWorthMentioning = 20;

    const Name name = m_ThirdUmpireRunOut.Next();
    // A stand of 19 gets the fixed clip, one of 20 the clip from the cycle.
    return partnership < RunsWorthMentioning ? DefineSoundFile::ThirdUmpireRunOut1 : name;
}

ClipSequences::Name ClipSequences::GetAfterMissCommentarySequence(const CommentarySituation& now)
{
    constexpr int RunsOfASetBatsman = 29;

    const Name name = m_AfterMiss.Next();
    if (name != DefineSoundFile::MissBall2OnSection1)
        return name;
    if (now.GetOvers() == 0)
        return DefineSoundFile::MissBallOnPowerPlay;
    // In a 20-over innings this holds up to 9 completed overs and 28 runs. From 10 overs or 29
    // runs on, the clip from the cycle stays, except in Tests.
    const bool isPlayingHimselfIn = 2 * now.GetOvers() < now.totalOvers && now.strikerRuns < RunsOfASetBatsman;
    return now.isTest || isPlayingHimselfIn ? getMissBallLowScoreSequence() : name;
}

ClipSequences::Name ClipSequences::GetAfterMissCommentarySequenceSection3(const CommentarySituation& now)
{
    const Name name    = m_Miss.Next();
    const bool isEarly = !now.isTest && 2 * now.GetOvers() < now.totalOvers;
    return isEarly && name == DefineSoundFile::MissBall1OnSection3 ? DefineSoundFile::MissBall2OnSection3 : name;
}

ClipSequences::Name ClipSequences::GetAfterBoundaryCommentarySequence(const CommentarySituation& now)
{
    const Name name = m_AfterBoundary.Next();
    if (!now.isTest)
        return name;
    if (name == DefineSoundFile::AfterABoundary)
        return DefineSoundFile::AfterABoundary5;
    // Without isEnglish this clip stays as it is, in Tests too.
    if (name == DefineSoundFile::AfterABoundary3 && now.isEnglish)
        return DefineSoundFile::AfterABoundary3_Test;
    return name == DefineSoundFile::AfterABoundary4 ? DefineSoundFile::AfterABoundary8 : name;
}

ClipSequences::Name ClipSequences::GetDayWelcome(int day, Random& random) const
{
    return (day == 1 ? m_TestMatchWelcomeDay1 : m_TestMatchWelcomeDayNext).Any(random);
}

ClipSequences::Name ClipSequences::GetPresentationSequence(Defines::Nationality home)
{
    using enum Defines::Nationality;
    switch (home)
    {
    case India: return m_PresentationIndian.Next();
    case Pakistan:
    case Srilanka:
    case Bangladesh:
    case Afghanistan:
    case Uae:
    case Hongkong:
    case Nepal:
    case Oman: return m_PresentationAsian.Next();
    default: return m_PresentationBritain.Next();
    }
}
