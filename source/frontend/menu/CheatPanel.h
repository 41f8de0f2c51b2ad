#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class GameObject;

// For developers: fills the wallet, and unlocks the legend's campaign. Every fifth tap on a hidden control shows or hides it.
// Only exists with --developer.
class CheatPanel : public Component
{
    REFLECTED(CheatPanel);

protected:
    void OnStart() override;

private:
    void OnCheatParentButtonClick();
    void Give(const std::string& currency);
    void UnlockAllMatchesForTesting();

    Handle<GameObject> m_Cheats;
    int                m_Taps = 0;
};
