/*
 * Fills its area with the left colour, then covers the right part with a slanted shape in the
 * other colour.
 */
#include "ui/LeaningSplit.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Look.h"

REFLECT(LeaningSplit)
{
    Base<Graphic>();
    FIELD(m_LeftColor);
    FIELD(m_RightColor);
    FIELD(m_FootBrightness);
    FIELD(m_CornerRadius);
}

void LeaningSplit::SetColors(const Color& left, const Color& right)
{
    m_LeftColor  = left;
    m_RightColor = right;
    MarkChanged();
}

void LeaningSplit::Draw(Canvas2D& canvas, Vector2 size)
{
    // Mixes from black: at a brightness of 0.8, a channel of 0.5 becomes 0.4 at the foot.
    const auto atFoot = [this](const Color& color) { return Lerp(Color{ 0, 0, 0, 1 }, color, m_FootBrightness); };

    CanvasShape left;
    left.place = { 0, 0, size.x, size.y };
    left.radii = { m_CornerRadius, 0, 0, 0 };
    left.SetVerticalFill(m_LeftColor, atFoot(m_LeftColor));
    canvas.AddShape(left);

    // The right colour is drawn over the left one. A narrow transparent strip makes the slanted edge smooth.
    constexpr float SmoothWidth = 2;
    // Half the slant goes to each side, so the line crosses the middle at half height. With a lean
    // of 9, a width of 200 gives 109 at the top and 91 at the foot.
    const float     lean        = std::tan(glm::radians(LeanDegrees)) * size.y / 2;
    const float     top = size.x / 2 + lean, foot = size.x / 2 - lean;
    const Color     clear{ 1, 1, 1, 0 };

    const CanvasVertex vertices[] = {
        { .place = { top - SmoothWidth, 0 }, .color = m_RightColor * clear },
        { .place = { foot - SmoothWidth, size.y }, .color = atFoot(m_RightColor) * clear },
        { .place = { top, 0 }, .color = m_RightColor },
        { .place = { foot, size.y }, .color = atFoot(m_RightColor) },
        { .place = { size.x, 0 }, .color = m_RightColor },
        { .place = { size.x, size.y }, .color = atFoot(m_RightColor) },
    };
    // Vertices come in pairs of top and foot: the first two triangles form the soft strip, the
    // last two the solid part.
    constexpr std::uint16_t Triangles[] = { 0, 2, 1, 1, 2, 3, 2, 4, 3, 3, 4, 5 };
    canvas.AddTriangles(vertices, Triangles);
}
