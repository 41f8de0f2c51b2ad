#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>

// Dresses the crowd in the colours of the two sides, in place of those of the ground. That is painted into its texture once, and
// costs nothing afterwards.
class CrowdColors : public Component
{
    REFLECTED(CrowdColors);

protected:
    void OnStart() override;

private:
    void Dress(Color home, Color guests);

    // A picture as large as the crowd's: red is how much of the home side's colour a texel has, green how much of the guests'.
    std::string m_Shares;
};
