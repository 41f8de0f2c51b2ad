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
// The game's only popup panel. PopupBuilder fills and shows it.
class PopupView : public AbstractAnimatableView, public IBackListener
{
    REFLECTED(PopupView);

public:
    void Reset();  // removes texts and buttons
    void SetTitle(std::string_view title);
    void SetDescription(std::string_view text);
    void AddButton(std::string_view label, std::function<void()> onClick);
    void EmphasiseLastButton();
    void SetIsSubscribedToBack(bool isSubscribed) { m_IsSubscribedToBack = isSubscribed; }

    // These last until the next Reset.
    void SetBackHandler(std::function<void()> handler) { m_OnBack = std::move(handler); }
    void SetIsFestive(bool isFestive);
    void HideAfter(float seconds);

    // `layout` is a child of Layouts, or empty: a question only needs its text.
    void Show(std::string_view layout);

    // The component that fills a layout; null if there is none.
    template <class T>
    T* FindLayout(std::string_view name) const
    {
        const GameObject* layouts = m_Layouts.Get();
        const GameObject* layout  = layouts ? layouts->FindPath(name) : nullptr;
        return layout ? layout->GetBelow<T>(true) : nullptr;
    }
    void Hide();
    void ForceHide();  // at once, without changing it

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
    Handle<UIGenericButton>              m_Button;  // copied for each button
    Handle<GameObject>                   m_Layouts;
    Handle<GameObject>                   m_Foot;  // contains the buttons
    Handle<Image>                        m_Head;
    Handle<Graphic>                      m_Seam;
    std::vector<Handle<UIGenericButton>> m_ButtonQueue;  // unused copies
    std::vector<Handle<UIGenericButton>> m_ExtractedButtons;
    Handle<UIGenericButton>              m_FirstFocus;  // "Resume" or the safe answer; null: the last button
    std::function<void()>                m_OnBack;
    bool                                 m_IsShown             = false;
    bool                                 m_IsAnimatingFinished = false;
    bool                                 m_IsSubscribedToBack  = true;
};
}
