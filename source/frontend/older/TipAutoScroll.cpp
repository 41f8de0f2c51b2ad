/*
 * Clones the sample page once for each tip at the start, under the sample's own parent, and
 * activates each copy after setting its text.
 */
#include "frontend/older/TipAutoScroll.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

REFLECT(TipAutoScroll)
{
    FIELD(m_Tips);
    FIELD(m_TipWidget);
}

void TipAutoScroll::OnStart()
{
    const GameObject& sample = *m_TipWidget.Get();
    for (const std::string& tip : m_Tips)
    {
        GameObject& page = sample.Clone(sample.GetParent());
        page.GetBelow<Text>(true)->SetText(tip);
        page.SetActive(true);
    }
}
