#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// For developers: walks through the permissions beside a PermissionController, and says when all is settled.
class PermissionSample : public Component
{
    REFLECTED(PermissionSample);

private:
    void Check();

    Handle<Text> m_StatusText;
};
