#include "match/gameplay/ReplayData.h"

#include "engine/time/Clock.h"
#include "match/gameplay/MatchInfo.h"

#include <bit>

RoleValues createRandomisers(Random& random)
{
    // Random::Part may return 1, which would index one past the end of a list.
    constexpr int Grades = 1 << 24;
    const auto    draw   = [&] { return static_cast<float>(random.Int(0, Grades)) / Grades; };

    RoleValues values{ draw(), draw(), draw(), draw(), draw(), draw() };
    std::ranges::generate(values.fielders, draw);
    return values;
}

Random MakeRoleStream(float roleValue, int purpose)
{
    return Random(static_cast<std::uint64_t>(purpose) << 32 | std::bit_cast<std::uint32_t>(roleValue));
}

float BallRecorder::GetSecondsSinceRelease() const
{
    return m_ReleaseSeconds < 0 ? 0 : static_cast<float>(m_Seconds - m_ReleaseSeconds);
}

void BallRecorder::Begin(ReplayData record, bool isPlayback)
{
    m_Record     = std::move(record);
    m_IsPlayback = isPlayback;
    m_NextOfKind.clear();
    m_NextTimed      = 0;
    m_Seconds        = -1;
    m_ReleaseSeconds = -1;
}

void BallRecorder::OnRunUp(const MatchInfo* book)
{
    if (m_Seconds >= 0)
        return;
    m_Seconds = 0;
    m_RunUpAt = Clock::Get().GetGameSeconds();
    if (book && !m_Record.book)
        m_Record.book = std::make_shared<const MatchInfo>(*book);
}

void BallRecorder::Step()
{
    // Far less than a step, and far more than the rounding of their sum.
    constexpr double Tolerance = 0.0005;

    // Works on a copy, because an applier may begin another record.
    const std::vector<ReplayEntry>& entries = m_Record.entries;
    while (m_IsPlayback && m_NextTimed < entries.size() && entries[m_NextTimed].seconds <= m_Seconds + Tolerance)
        Apply(std::any(entries[m_NextTimed++].value));
    if (m_Seconds >= 0)
        m_Seconds = Clock::Get().GetGameSeconds() - m_RunUpAt;
}

std::any BallRecorder::Record(std::any value)
{
    m_Record.entries.push_back({ m_Seconds, value });
    onRecorded.Call(m_Record.entries.back());
    return value;
}

void BallRecorder::Apply(const std::any& value)
{
    if (const auto applier = m_Appliers.find(value.type()); applier != m_Appliers.end())
        applier->second(value);
}

const std::any* BallRecorder::TakeNext(std::type_index kind)
{
    for (std::size_t& next = m_NextOfKind[kind]; next < m_Record.entries.size();)
        if (const std::any& value = m_Record.entries[next++].value; kind == value.type())
            return &value;
    return nullptr;
}
