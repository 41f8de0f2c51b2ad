#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// For developers: asks for the permissions with a PermissionController, and says when all are settled.
class PermissionSample : public Component
{
    REFLECTED(PermissionSample);

protected:
    void OnStart() override { Check(); }

private:
    void Check();

    Handle<Text> m_StatusText;
};
