#include "ui/notices/FullScreenClickView.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"

REFLECT(Orvel::UI::FullScreenClickView)
{
    Base<AbstractResuableUI>();
}

namespace Orvel::UI
{
void FullScreenClickView::OnHide()
{
    m_ClickListener = nullptr;
    AbstractResuableUI::OnHide();
}

void FullScreenClickView::OnFrame()
{
    // Calls a copy, because the listener may hide this view.
    const std::function<void()> listener = m_ClickListener;
    if (listener && Input::Get().GetPressWentDown())
        listener();
}
}
