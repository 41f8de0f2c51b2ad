#pragma once

#include "engine/scenes/Component.h"

// Gives the pitch of a stadium the look of the one that the match was set up with. One of several kinds at once looks as the
// ground has it. It wears as the overs go by.
class UpdatePitch : public Component
{
    REFLECTED(UpdatePitch);

public:
    void UpdatePitchMaterial();

protected:
    void OnStart() override;
};
