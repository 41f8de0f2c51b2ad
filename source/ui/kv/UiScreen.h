#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"
#include "ui/kv/UiScreenID.h"

namespace kv
{
// One of the older screens: they lie over each other, and the one shown last hears of the back key. UiScreenManager knows
// which are open.
class UiScreen : public Component, public Orvel::IBackListener
{
    REFLECTED(UiScreen);

public:
    UiScreenID pID() const { return m_ID; }

    void Show();  // again: over the others

    virtual bool DestroyOnBack() const { return false; }  // else it waits to be shown again
    virtual void OnBack();                                // the back key: closes it, if that is allowed

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 0; }
    void OnBackEvent() override { OnBack(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

    bool m_HideOnBack = true;

private:
    UiScreenID m_ID = {};
};
}
