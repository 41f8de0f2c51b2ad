#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/Contract.h"

// While its object is visible, screens below it don't get the back key. For what covers them while a scene loads.
class BackStop : public Component, public Orvel::IBackListener
{
    REFLECTED(BackStop);

public:
    bool OverrideBack() const override { return true; }
    int  Priority() const override { return 999'999; }  // only a popup comes first
    void OnBackEvent() override {}

protected:
    void OnEnable() override;
    void OnDisable() override;
};
