#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class InputField;

// Shows which screen a link would open.
class LinkTest : public Component
{
    REFLECTED(LinkTest);

private:
    void OnSubmitLink();

    Handle<InputField> m_LinkField;
};
