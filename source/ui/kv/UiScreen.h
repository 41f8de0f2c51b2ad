#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"
#include "ui/kv/UiScreenID.h"

namespace kv
{
// Base class of the older screens. Several can be open above each other, and the one that was opened last gets the back key.
// UiScreenManager has the list of open ones.
class UiScreen : public Component, public Orvel::IBackListener
{
    REFLECTED(UiScreen);

public:
    UiScreenID pID() const { return m_ID; }

    void Show();  // an open one comes to the front

    virtual bool DestroyOnBack() const { return false; }  // otherwise it is kept, to be shown again
    virtual void OnBack();                                // for the back key: closes the screen, if allowed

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
