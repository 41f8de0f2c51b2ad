#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

class Button;

// Where a screen has its data from, if it shares one with others.
class IDataUpdater
{
public:
    virtual ~IDataUpdater() = default;
};

namespace Orvel::UI
{
// A screen that comes and goes at once; most are of AnimatableState. It stands on a direct child of its machine. What is
// seen is written in the scene file: without a word there it gets a plain look from its fields.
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
    // Once, before the screen was ever active: only what the scene file gave it is there.
    virtual void OnInitialize() {}
    // Before it is in sight, and before its start hook at the first time.
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUpdate() {}
    virtual void OnDispose() {}

    IUIStateMachine* GetStateMachine() const { return m_StateMachine.Get(); }

    void ListenToBack(bool isListening);  // only with a back button

    Handle<Button> backBtn;
    IDataUpdater*  dataUpdater = nullptr;

private:
    bool                    m_IsInitialState = false;
    bool                    m_IsStackable    = true;
    bool                    m_OverrideBack   = false;
    Handle<IUIStateMachine> m_StateMachine;
};
}
