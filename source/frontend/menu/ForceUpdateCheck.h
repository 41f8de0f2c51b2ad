#pragma once

#include "engine/scenes/Component.h"

// When the menu opens: if the build is older than the preference "REQ_VERSION", the player must update it.
class ForceUpdateCheck : public Component
{
    REFLECTED(ForceUpdateCheck);

protected:
    void OnStart() override;
};
