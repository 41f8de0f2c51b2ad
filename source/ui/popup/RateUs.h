#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Graphic;

// Five stars that the player gives the game.
class RateUs : public Component
{
    REFLECTED(RateUs);

protected:
    void OnEnable() override;

private:
    void OnClickStars(int index);
    void Paint(int stars);

    std::vector<Handle<Graphic>> m_Stars;
    bool                         m_IsRated = false;
};
