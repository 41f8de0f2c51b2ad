#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

class Button;

// The source of a screen's data, if several screens share it.
class IDataUpdater
{
public:
    virtual ~IDataUpdater() = default;
};

namespace Orvel::UI
{
// A screen without animation; most screens derive from AnimatableState. Its object is a direct child of the state machine's.
// The scene file contains its look; without one it gets a simple look from its fields.
class State : public Component, public IUIState, public IBackListener
{
    REFLECTED(State);

public:
    bool isInitialState() const override { return m_IsInitialState; }
    bool isStackable() const override { return m_IsStackable; }
    bool overrideBack() const override { return m_OverrideBack; }

    void Init(IUIStateMachine& machine) override;
    void Show() override;
    void Hide() override;
    void Tick() override { OnUpdate(); }
    void Dispose();

    bool OverrideBack() const override { return overrideBack(); }
    int  Priority() const override { return 0; }
    void OnBackEvent() override { OnClickBack(); }

    virtual void OnClickBack();

protected:
    // Called once, before the screen was ever active: only the values of the scene file are set.
    virtual void OnInitialize() {}
    // Called before the screen is visible, and the first time before OnStart.
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUpdate() {}
    virtual void OnDispose() {}

    IUIStateMachine* GetStateMachine() const { return m_StateMachine.Get(); }

    void ListenToBack(bool isListening);  // only for screens with a back button

    Handle<Button> backBtn;
    IDataUpdater*  dataUpdater = nullptr;

private:
    bool                    m_IsInitialState = false;
    bool                    m_IsStackable    = true;
    bool                    m_OverrideBack   = false;
    Handle<IUIStateMachine> m_StateMachine;
};
}
