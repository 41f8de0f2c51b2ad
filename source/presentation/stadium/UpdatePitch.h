#pragma once

#include "engine/scenes/Component.h"

// Gives the pitch the look that was chosen for the match. If several kinds were chosen, it keeps the stadium's own. It wears
// during the match.
class UpdatePitch : public Component
{
    REFLECTED(UpdatePitch);

public:
    void UpdatePitchMaterial();

protected:
    void OnStart() override;
};
