#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class CameraLookat;

// Shows a small picture of the bowler until he releases the ball, for cameras that stand too close to the pitch to see the
// run-up.
class BowlerMiniScreen : public Component
{
    REFLECTED(BowlerMiniScreen);

protected:
    void OnFrame() override;

private:
    bool GetIsWanted() const;

    Handle<CameraLookat> cameraBowlerScreen;
};
