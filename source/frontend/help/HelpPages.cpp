/*
 * Turns through a list of pages: Show brings the index into range, shows that page alone, and
 * hides the button that would lead past either end.
 */
#include "frontend/help/HelpPages.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"

REFLECT(HelpPages)
{
    FIELD(m_Pages);
    FIELD(m_NextBtn);
    FIELD(m_PreviousBtn);
    METHOD(OnNext);
    METHOD(OnPrevious);
}

void HelpPages::Show(int page)
{
    const int last = static_cast<int>(m_Pages.size()) - 1;
    m_Page         = std::clamp(page, 0, last);
    for (int i = 0; i <= last; ++i)
        SetShown(m_Pages[static_cast<std::size_t>(i)], i == m_Page);
    SetShown(m_PreviousBtn, m_Page > 0);
    SetShown(m_NextBtn, m_Page < last);
}
