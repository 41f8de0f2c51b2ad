#include "engine/ui/Graphic.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

void Graphic::SetColor(const Color& color)
{
    if (m_Color == color)
        return;
    m_Color = color;
    MarkChanged();
}

void Graphic::SetIsGrey(bool isGrey)
{
    if (std::exchange(m_IsGrey, isGrey) != isGrey)
        MarkChanged();
}

void Graphic::OnEnable()
{
    GetRect().m_Graphics.push_back(this);
    MarkChanged();
}

void Graphic::OnDisable()
{
    if (UiRect* rect = GetComponent<UiRect>())
        std::erase(rect->m_Graphics, this);
}

REFLECT(Graphic)
{
    FIELD(m_Color);
    FIELD(m_IsGrey);
    FIELD(m_TakesHits);
}
