#pragma once

#include "engine/Listeners.h"
#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Text;
class UIGenericButton;

namespace Orvel::UI
{
// The one popup panel of the game. PopupBuilder fills and shows it.
class PopupView : public AbstractAnimatableView, public IBackListener
{
    REFLECTED(PopupView);

public:
    void Reset();  // without texts and buttons
    void SetTitle(std::string_view title);
    void SetDescription(std::string_view text);
    void AddButton(std::string_view label, std::function<void()> onClick);
    void SetIsSubscribedToBack(bool isSubscribed) { m_IsSubscribedToBack = isSubscribed; }

    // With one of its layouts: a child of Layouts. The other layouts are switched off.
    void Show(std::string_view layout);
    void Hide();
    void ForceHide();  // at once, and as it is

    bool GetIsShown() const { return m_IsShown; }

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1000000; }
    void OnBackEvent() override;

    bool isNoInternetPopupActive = false;  // no back key closes anything then

protected:
    void OnRevealAnimationStart() override;
    void OnRevealAnimationFinish() override;
    void OnHideAnimationFinish() override;

private:
    UIGenericButton* TakeButton();
    GameObject&      GetCanvas() const;

    Handle<Text>                         m_TitleText;
    Handle<Text>                         m_DescriptionText;
    Handle<UIGenericButton>              m_Button;  // that the others are copies of
    Handle<GameObject>                   m_Layouts;
    std::vector<Handle<UIGenericButton>> m_ButtonQueue;  // idle ones
    std::vector<Handle<UIGenericButton>> m_ExtractedButtons;
    bool                                 m_IsShown             = false;
    bool                                 m_IsAnimatingFinished = false;
    bool                                 m_IsSubscribedToBack  = true;
};
}
