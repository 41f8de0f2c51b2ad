#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class GameObject;

// Fills the wallet for developers, and opens the legend's road. Every fifth tap on its hidden control shows or hides it; without
// --developer it is gone.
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
