#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

// While its object is active, the back key only shows a notice.
class BackKeyRefusal : public Component, public Orvel::IBackListener
{
    REFLECTED(BackKeyRefusal);

public:
    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1; }  // receives the key before the match's screens
    void OnBackEvent() override;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
