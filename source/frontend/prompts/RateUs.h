#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Graphic;

// Five stars that the player gives the game.
class RateUs : public Component
{
    REFLECTED(RateUs);

public:
    // Keys of preferences
    static constexpr std::string_view IsRatedKey       = "IsRated";
    static constexpr std::string_view DontShowAgainKey = "DontShowAgain";
    static constexpr std::string_view ShowingsKey      = "SurfaceCounter";

protected:
    void OnEnable() override;

private:
    void OnClickStars(int index);
    void ToggleChange(bool isOn);
    void Paint(int stars);

    std::vector<Handle<Graphic>> m_Stars;
    Handle<GameObject>           m_DontShowToggle;
    bool                         m_IsRated = false;
};
