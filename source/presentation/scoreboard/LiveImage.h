#pragma once

#include "engine/scenes/Component.h"

// The broadcaster's badge in a corner during special matches. Its children are the badges, with the names that ChooseLiveImage
// returns; other matches have none.
class LiveImage : public Component
{
    REFLECTED(LiveImage);

protected:
    void OnStart() override;

private:
    void DisplayLiveImage();
    void Place();
};
