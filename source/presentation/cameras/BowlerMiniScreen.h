#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class CameraLookat;

// Beside a camera that stands too close to the pitch to see the run-up: a small picture of the bowler, until he lets the ball go.
class BowlerMiniScreen : public Component
{
    REFLECTED(BowlerMiniScreen);

protected:
    void OnFrame() override;

private:
    bool GetIsWanted() const;

    Handle<CameraLookat> cameraBowlerScreen;
};
