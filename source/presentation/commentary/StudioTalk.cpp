#include "presentation/commentary/StudioTalk.h"

#include "presentation/commentary/ClipSequences.h"
#include "presentation/commentary/CommentarySituation.h"

#include <fmt/format.h>

namespace
{
constexpr int LastBallToBegin = 59;
constexpr int LastBallToTalk  = 65;

// Clips whose names only differ by a number.
struct StudioClips
{
    int         conversation;
    const char* pattern;
    int         first = 0;
    int         last  = 0;
};

constexpr StudioClips EnglishStudio[] = {
    { 0, "comm_1_AfghanistanTestStatus_TM_C2_Part_1" },
    { 0, "comm_1_AfghanistanTestStatus_TM_C1_Part_{}", 2, 13 },
    { 0, "comm_2_SmallCountriesPlayingBigCountries_C2_TM_Part{}", 1, 2 },
    { 0, "comm_2_SmallCountriesPlayingBigCountries_C1_TM_Part{}", 3, 12 },
    { 1, "comm_3_WinningTheToss_C2_TM_Part1_{:c}", 'A', 'D' },
    { 1, "comm_3_WinningTheToss_C1_TM_Part{}", 2, 6 },
    { 1, "comm_4_Toss_C2_TM_Part1" },
    { 1, "comm_4_Toss_C1_Part_02_TM" },
    { 1, "comm_4_Toss_C1_Part3_TM" },
    { 2, "comm_5_InFavourOfBatsman_C2_TM_Part1" },
    { 2, "comm_5_InFavourOfBatsman_C1_TM_Part{}", 2, 5 },
    { 2, "comm_7_BatsmanCentric_C2_Part1_TM" },
    { 2, "comm_7_BatsmanCentric_C1_Part{}_TM", 2, 7 },
    { 2, "comm_6_BowlVariation_C2_Part01_TM" },
    { 2, "comm_6_BowlVariation_C1_Part0{}_TM", 2, 5 },
};

constexpr StudioClips HindiStudio[] = {
    { 0, "comm_1_AfghanistanTestStatus_C2_Part1" },
    { 0, "comm_1_AfghanistanTestStatus_C1_Part{}", 2, 14 },
    { 0, "comm_2_SmallCountriesPlayingBigCountries_C2_Part1" },
    { 0, "comm_2_SmallCountriesPlayingBigCountries_C1_Part{}", 2, 8 },
    { 1, "comm_3_WinningTheToss_C2_Part1" },
    { 1, "comm_3_WinningTheToss_C1_Part{}", 2, 9 },
    { 1, "comm_4_Toss_C2_TM_Part1_{:c}", 'A', 'B' },
    { 2, "comm_5_InFavourOfBatsman_C2_TM_Part1_{:c}", 'A', 'B' },
    { 2, "comm_5_InFavourOfBatsman_C1_TM_Part{}", 6, 7 },
    { 2, "comm_7_BatsmanCentric_C2_Part1" },
    { 2, "comm_7_BatsmanCentric_C1_Part{}", 2, 6 },
    { 2, "comm_6_BowlVariation_C2_Part{}", 1, 2 },
    { 2, "comm_6_BowlVariation_C1_Part{}", 3, 6 },
};
}

std::vector<std::string> StudioTalk::GetClips(int conversation, bool isEnglish)
{
    using Table = std::span<const StudioClips>;

    std::vector<std::string> names;
    for (const StudioClips& clips : isEnglish ? Table(EnglishStudio) : Table(HindiStudio))
        for (int number = clips.first; clips.conversation == conversation && number <= clips.last; ++number)
            names.push_back(fmt::format(fmt::runtime(clips.pattern), number));
    return names;
}

bool StudioTalk::GetIsQuiet(const CommentarySituation& now) const
{
    return now.isTest && now.isComputerBatting && now.areBatsmenCalm && !now.isRaining &&
           m_iCommentatorPartIndex < Conversations;
}

void StudioTalk::GiveWayUnlessQuiet(const CommentarySituation& now)
{
    if (!GetIsQuiet(now) || now.balls > LastBallToTalk)
        GiveWay();
}

std::optional<std::string> StudioTalk::BeforeBall(const CommentarySituation& now, ClipSequences& clips)
{
    // If the player has changed the language, the conversation ends, because each language has its own ones.
    if (m_IsEnglish != now.isEnglish)
        *this = {};
    m_IsEnglish = now.isEnglish;

    // The last ball of an over is left to the match commentator.
    if (now.GetBallInOver() == BallsPerOver - 1)
    {
        GiveWay();
        return std::nullopt;
    }
    const bool hasBegun = m_iCommentatorSoundIndex > 0;
    if (m_bCommentatorPlaying || now.balls > LastBallToBegin || (now.isRainComing && !hasBegun))
        return std::nullopt;
    if (!hasBegun)
        return GoOn(now);

    const std::optional<std::string> next = TakeFloor(now);
    if (!next)
        return std::nullopt;
    return std::string(next->find("_C1_") != std::string::npos ? clips.GetCommentator1FillerSequence()
                                                               : clips.GetCommentator2FillerSequence());
}

std::optional<std::string> StudioTalk::GoOn(const CommentarySituation& now)
{
    std::optional<std::string> next = TakeFloor(now);
    if (next)
        ++m_iCommentatorSoundIndex;
    return next;
}

// A conversation begins before the third ball of the third or the seventh over.
std::optional<std::string> StudioTalk::TakeFloor(const CommentarySituation& now)
{
    const bool isMomentToBegin = now.GetBallInOver() == 2 && now.GetOvers() % 4 == 2 && now.balls <= LastBallToBegin;
    m_bCommentatorPlaying = (isMomentToBegin || m_bCommentatorSectionOnGoing) && GetIsQuiet(now) && !GetIsAtEnd(now.isEnglish);
    if (!m_bCommentatorPlaying)
        return std::nullopt;
    m_bCommentatorSectionOnGoing = true;
    return GetClips(m_iCommentatorPartIndex, now.isEnglish)[m_iCommentatorSoundIndex];
}

bool StudioTalk::GetIsAtEnd(bool isEnglish) const
{
    return m_iCommentatorSoundIndex >= GetClips(m_iCommentatorPartIndex, isEnglish).size();
}

void StudioTalk::EndConversation()
{
    m_bCommentatorPlaying = m_bCommentatorSectionOnGoing = false;
    if (std::exchange(m_iCommentatorSoundIndex, 0) > 0)
        ++m_iCommentatorPartIndex;
}
