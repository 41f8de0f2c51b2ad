#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>

// Dresses the crowd in the colours of the two sides. The texture is changed only once, so it costs nothing afterwards.
class CrowdColors : public Component
{
    REFLECTED(CrowdColors);

protected:
    void OnStart() override;

private:
    void Dress(Color home, Color guests);

    // A texture with the size of the crowd's: red is the share of the home side's colour, green that of the guests'.
    std::string m_Shares;
};
