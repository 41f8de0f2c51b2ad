#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

namespace Orvel::UI
{
// Hears of every tap, wherever it lands, and takes none away.
class FullScreenClickView : public AbstractResuableUI
{
    REFLECTED(FullScreenClickView);

public:
    // Until it is hidden.
    void SetClickListener(std::function<void()> listener) { m_ClickListener = std::move(listener); }

protected:
    void OnHide() override;
    void OnFrame() override;

private:
    std::function<void()> m_ClickListener;
};
}
