#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Text;
struct Color;

// The base class for overlays, which are shown over any screen. ResuableUIContainer creates, shows and hides them.
class AbstractResuableUI : public Component, public IResuableUI, public Orvel::IBackListener
{
    REFLECTED(AbstractResuableUI);

public:
    bool SelfDestructable() const override { return m_SelfDestructable; }
    bool canExistsInDifferentScenes() const override { return m_CanExistInDifferentScenes; }

    void Init(IUIStateMachine* machine) override;
    void Show() override;
    void Hide() override;
    void Dispose() override;
    void SetParent(GameObject* parent) override;

    bool OverrideBack() const override { return m_OverrideBack; }
    int  Priority() const override { return m_Priority; }
    void OnBackEvent() override { OnHardwareBackClick(); }

    // The texts that most overlays have. With `localize` the text is a term of the language files. Buttons count as they stand in
    // the scene file.
    void SetTitleText(std::string_view text, bool localize = false);
    void SetBodyText(std::string_view text, bool localize = false);
    void SetButtonText(std::size_t index, std::string_view text, bool localize = false);
    void SetButtonTextColor(std::size_t index, const Color& color);

    // Buttons have numbers: onClick = ToastView.ButtonClick(1). The listeners are removed when the overlay is hidden.
    void RegisterBtnPress(std::function<void(int)> handler) { OnButtonPress.Add(*this, std::move(handler)); }
    void DeRegisterBtnPress() { OnButtonPress.Clear(); }
    void ButtonClick(int id);

    void Close();  // the same as ResuableUIContainer::Hide

protected:
    virtual void OnInitialize() {}
    virtual void OnShow() {}
    virtual void OnHide();
    virtual void OnDispose() {}
    virtual void OnHardwareBackClick() {}

    void OnDestroy() override { Dispose(); }

    IUIStateMachine* GetStateMachine() const { return m_StateMachine.Get(); }

    // Set in the scene file, or by the class itself.
    bool m_SelfDestructable          = false;
    bool m_CanExistInDifferentScenes = false;
    bool m_ListenToHardwareBack      = false;
    bool m_OverrideBack              = false;
    int  m_Priority                  = 10;

private:
    Text* FindButtonText(std::size_t index) const;

    Handle<IUIStateMachine> m_StateMachine;
    Handle<Text>            m_TextTitle;
    Handle<Text>            m_TextBody;
    Listeners<int>          OnButtonPress;
    bool                    m_IsInUse = false;  // between Init and Dispose
};

// An overlay with an animation for showing and hiding. It is deactivated at the end.
class AbstractAnimatableResuableUI : public AbstractResuableUI, public IAnimatable
{
    REFLECTED(AbstractAnimatableResuableUI);

public:
    void OnAnimationHideEnd() override;

protected:
    void OnHide() override {}
};

// An animated view that isn't an overlay: its owner shows and deactivates it.
class AbstractAnimatableView : public Component, public IAnimatable
{
    REFLECTED(AbstractAnimatableView);
};
