#include "engine/ui/Icon.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Icons.h"

void Icon::SetIcon(std::string_view name)
{
    if (m_Icon == name)
        return;
    m_Icon = name;
    MarkChanged();
}

Vector2 Icon::Measure(float /*width*/)
{
    return Vector2(m_Size);
}

void Icon::Draw(Canvas2D& canvas, Vector2 size)
{
    const float side = std::min(size.x, size.y);
    if (!m_Icon.empty())
        Icons::Get().Draw(canvas, m_Icon, { (size.x - side) / 2, (size.y - side) / 2, side, side }, m_Color);
}

REFLECT(Icon)
{
    Base<Graphic>();
    FIELD(m_Icon);
    FIELD(m_Size);
}
