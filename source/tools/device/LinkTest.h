#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class InputField;

// Says where a link would lead that a player has got.
class LinkTest : public Component
{
    REFLECTED(LinkTest);

private:
    void OnSubmitLink();

    Handle<InputField> m_LinkField;
};
