#include "presentation/reviews/EdgeTrace.h"

#include "engine/reflection/Reflect.h"
#include "ui/Strokes.h"

REFLECT(EdgeTrace)
{
    Base<Graphic>();
}

namespace
{
// A sound that began `age` ago and dies away.
float GetRinging(float age, float pitch, float decay)
{
    return age < 0 ? 0 : std::sin(age * pitch) * std::exp(-age * decay);
}
}

void EdgeTrace::SetSounds(std::optional<float> bat, std::optional<float> pad)
{
    m_Bat   = bat;
    m_Pad   = pad;
    m_Reach = 0;
    SetPlayhead(0);
}

void EdgeTrace::SetPlayhead(float part)
{
    m_Playhead = part;
    m_Reach    = std::max(m_Reach, part);
    MarkChanged();
}

float EdgeTrace::GetLevel(float part) const
{
    const float noise = 0.03f * std::sin(part * 610) * std::sin(part * 47) + 0.02f * std::sin(part * 263);
    const float bat   = m_Bat ? GetRinging(part - *m_Bat, 760, 26) : 0;
    const float pad   = m_Pad ? 0.35f * GetRinging(part - *m_Pad, 190, 14) : 0;
    return std::clamp(noise + bat + pad, -1.f, 1.f);
}

void EdgeTrace::Draw(Canvas2D& canvas, Vector2 size)
{
    constexpr int   Points = 900;
    constexpr Color Axis{ 1, 1, 1, 0.18f }, Playhead{ 1, 0.77f, 0.24f, 1 };

    const auto addLine = [&](Vector2 from, Vector2 to, float width, Color color) {
        const StrokePoint line[] = { { from, width }, { to, width } };
        AddStroke(canvas, line, color);
    };
    addLine({ 0, size.y / 2 }, { size.x, size.y / 2 }, 2, Axis);

    std::vector<StrokePoint> trace;
    for (int point = 0; static_cast<float>(point) <= m_Reach * Points; ++point)
    {
        const float part = static_cast<float>(point) / Points;
        trace.push_back({ { part * size.x, (1 - GetLevel(part)) * size.y / 2 }, 4 });
    }
    AddStroke(canvas, trace, GetColor());
    addLine({ m_Playhead * size.x, 0 }, { m_Playhead * size.x, size.y }, 4, Playhead);
}
