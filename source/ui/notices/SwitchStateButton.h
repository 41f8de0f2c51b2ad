#pragma once

#include "engine/Math.h"
#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>

class Button;

namespace Orvel::UI
{
// A floating button that opens another screen.
class SwitchStateButton : public AbstractResuableUI
{
    REFLECTED(SwitchStateButton);

public:
    enum class Style { Normal, BlueHighlight };

    // A press calls all actions that were added since the button was last hidden.
    void UpdateView(const std::string& name, std::function<void()> onClickButton, Style buttonStyle = Style::Normal);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;

private:
    void FadeTo(float alpha, std::function<void()> onEnd);

    Handle<Text>       m_ButtonName;
    Handle<Button>     m_Button;
    Handle<GameObject> m_PinkImage;  // visible while it is highlighted
    std::vector<Color> m_Colors{ { 0.6f, 0.65f, 0.7f, 1 }, { 1, 1, 1, 1 }, { 1, 1, 1, 1 } };
};
}
