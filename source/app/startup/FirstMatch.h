#pragma once

#include "engine/scenes/Component.h"

#include <string>

// A new player learns to bat and bowl by playing. He counts as new until he has come from that match to the menu, so a game that
// is closed in the middle of it begins it again.
class FirstMatch : public Component
{
    REFLECTED(FirstMatch);

public:
    static bool GetIsDue();
    static void Begin();

private:
    void OnSceneLoaded(const std::string& scene);
};
