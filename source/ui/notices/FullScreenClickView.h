#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

namespace Orvel::UI
{
// Notices every tap on the screen, without blocking the controls.
class FullScreenClickView : public AbstractResuableUI
{
    REFLECTED(FullScreenClickView);

public:
    // Removed when the view is hidden.
    void SetClickListener(std::function<void()> listener) { m_ClickListener = std::move(listener); }

protected:
    void OnHide() override;
    void OnFrame() override;

private:
    std::function<void()> m_ClickListener;
};
}
