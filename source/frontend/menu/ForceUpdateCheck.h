#pragma once

#include "engine/scenes/Component.h"

// At the start of the menu: a build older than the preference "REQ_VERSION" asks for an update, and can't be played.
class ForceUpdateCheck : public Component
{
    REFLECTED(ForceUpdateCheck);

protected:
    void OnStart() override;
};
