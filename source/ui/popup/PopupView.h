#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/GameObject.h"
#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Graphic;
class Image;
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

    void SetIsFestive(bool isFestive);  // until the next Reset

    // With one of its layouts, a child of Layouts, or with none: a question needs only its text.
    void Show(std::string_view layout);

    // What fills a layout; none if its look has no such thing.
    template <class T>
    T* FindLayout(std::string_view name) const
    {
        const GameObject* layouts = m_Layouts.Get();
        const GameObject* layout  = layouts ? layouts->FindPath(name) : nullptr;
        return layout ? layout->GetBelow<T>(true) : nullptr;
    }
    void Hide();
    void ForceHide();  // at once, and as it is

    bool GetIsShown() const { return m_IsShown; }

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1000000; }
    void OnBackEvent() override;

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
    Handle<GameObject>                   m_Foot;  // with the buttons
    Handle<Image>                        m_Head;
    Handle<Graphic>                      m_Seam;
    std::vector<Handle<UIGenericButton>> m_ButtonQueue;  // idle ones
    std::vector<Handle<UIGenericButton>> m_ExtractedButtons;
    bool                                 m_IsShown             = false;
    bool                                 m_IsAnimatingFinished = false;
    bool                                 m_IsSubscribedToBack  = true;
};
}
