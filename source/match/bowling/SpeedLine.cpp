/*
 * Runs the line of the speed bar and the band on it that makes a ball perfect. Begin works out the
 * band and the sweep time from the situation, then Step moves the line and turns it at both ends.
 * Each turn at the top narrows the band, until it is gone. StopAt sets the place that GetIsPerfect
 * compares with the band.
 */
#include "match/bowling/SpeedLine.h"

#include "engine/Math.h"
#include "match/gameplay/ReplayData.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
constexpr float TopOfBar      = 0.99f;
constexpr float BottomOfBar   = 0.01f;
constexpr float StartWithBand = 0.98f;
constexpr int   TimesWithBand = 2;

// Seconds from bottom to top. Each point of skill adds a hundredth of a second.
constexpr float PlainSweep = 0.4f, ShortestSweepWithBand = 0.6f, LongestSweep = 0.8f, LongestSweepInHardTests = 0.9f;

// Widths as parts of the bar, by difficulty. In the nets one of the rows is drawn by chance.
struct BandWidths
{
    float least = 0, most = 0;
};
constexpr std::array<BandWidths, 4> BandWidthsByDifficulty{
    { { .07f, .13f }, { .07f, .13f }, { .05f, .12f }, { .05f, .11f } }
};

// The band's width after a turn of the line: `ofLast` of what it was, but at least `ofFirst` of what it was at first.
struct Shrinking
{
    int   fromSkill = 0;
    float ofFirst   = 0;
    float ofLast    = 0;
};
// From the highest skill down, because ShrinkBand takes the first row that fits: skill 75 gets the
// row of 70.
constexpr std::array Shrinkings{ Shrinking{ 78, 0.9f, 0.96f }, Shrinking{ 70, 0.75f, 0.916f }, Shrinking{ 60, 0.65f, 0.883f },
                                 Shrinking{ 0, 0.5f, 0.833f } };

PerfectBand FindPerfectBand(const SpeedBarSituation& situation, Random& random)
{
    constexpr int Rows = static_cast<int>(BandWidthsByDifficulty.size());
    const int     row  = situation.isNets ? random.Int(0, Rows) : std::clamp(situation.difficultyIndex, 0, Rows - 1);

    const auto [least, most] = BandWidthsByDifficulty[static_cast<std::size_t>(row)];
    // Skill 80 against timing 60 gives 0.1 of the bar, before the limits of the row.
    const float advantage    = static_cast<float>(situation.skill - situation.strikerTiming) / 200;
    const float width        = situation.isNets ? random.Float(least, most) : std::clamp(advantage, least, most);
    return { (SpeedLine::NoBall - width) * situation.randomiser, width };
}

float FindSweepSeconds(const SpeedBarSituation& situation, Random& random)
{
    const float luck    = situation.isHardTest ? random.Part() : situation.randomiser;
    const float sweep   = situation.hasBand ? Lerp(ShortestSweepWithBand, LongestSweep, luck) : PlainSweep;
    const float longest = situation.isHardTest ? LongestSweepInHardTests : LongestSweep;
    // The cap comes before the skill is added: 0.7 with shoes of 1.2 is 0.84, cut to 0.8, and
    // skill 70 makes it 1.5 seconds.
    return std::min(sweep * situation.shoes, longest) + static_cast<float>(situation.skill) / 100;
}
}

void SpeedLine::Begin(const SpeedBarSituation& situation)
{
    // The band draws from this stream before the sweep does, so swapping the two calls would
    // change both results in the nets.
    Random random = MakeRoleStream(situation.randomiser, 1);
    m_Top         = situation.barsNoBall ? HighestFair : TopOfBar;
    m_Perfect     = situation.hasBand ? FindPerfectBand(situation, random) : PerfectBand();
    m_FirstWidth  = m_Perfect.width;
    m_Place       = situation.hasBand ? std::min(StartWithBand, m_Top) : 0;
    m_Speed       = (situation.hasBand ? -1.0f : 1.0f) / FindSweepSeconds(situation, random);
    m_Skill       = situation.skill;
    m_TimesAtTop  = 0;
}

void SpeedLine::Step(float seconds)
{
    m_Place += m_Speed * seconds;
    // Only the end ahead counts, so a line that has just turned at the bottom isn't turned again.
    if (m_Speed > 0 ? m_Place < m_Top : m_Place > BottomOfBar)
        return;
    if (m_Speed > 0)
        ShrinkBand();
    m_Place = std::clamp(m_Place, 0.0f, m_Top);
    m_Speed = -m_Speed;
}

void SpeedLine::ShrinkBand()
{
    ++m_TimesAtTop;
    const auto shrinking = std::ranges::find_if(Shrinkings, [&](const Shrinking& each) { return m_Skill >= each.fromSkill; });
    // At skill 75 a band of 0.1 becomes 0.0916, then about 0.084, and the third turn removes it.
    if (m_TimesAtTop > TimesWithBand || shrinking == Shrinkings.end())
        m_Perfect.width = 0;
    else
        m_Perfect.width = std::max(m_Perfect.width * shrinking->ofLast, m_FirstWidth * shrinking->ofFirst);
}

// The speed stays as it was, so a later Step would move the line on.
void SpeedLine::StopAt(float place)
{
    m_Place = std::clamp(place, 0.0f, m_Top);
}

bool SpeedLine::GetIsPerfect() const
{
    // Without the check of the width, a line exactly on the middle of a vanished band would still
    // count.
    return m_Perfect.width > 0 && std::abs(m_Place - m_Perfect.middle) <= m_Perfect.width / 2;
}
