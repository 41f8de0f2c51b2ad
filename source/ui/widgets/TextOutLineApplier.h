#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// Gives its white text a thin outline, which keeps it readable on bright pictures. Or all white texts below it, up to the first one
// in another colour.
class TextOutLineApplier : public Component
{
    REFLECTED(TextOutLineApplier);

protected:
    void OnCreate() override;

private:
    Color m_TextOutlineColor{ 0, 0, 0, 1 };
    bool  m_BApplieAllChields = false;
};
