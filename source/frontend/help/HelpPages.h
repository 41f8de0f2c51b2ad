#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

// Pages that the player can turn. They start with the first one each time they are shown.
class HelpPages : public Component
{
    REFLECTED(HelpPages);

protected:
    void OnEnable() override { Show(0); }

private:
    void OnNext() { Show(m_Page + 1); }
    void OnPrevious() { Show(m_Page - 1); }
    void Show(int page);

    std::vector<Handle<GameObject>> m_Pages;
    Handle<GameObject>              m_NextBtn;
    Handle<GameObject>              m_PreviousBtn;
    int                             m_Page = 0;
};
