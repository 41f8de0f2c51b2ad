#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <memory>

class Texture;

// Starts the session of the in-stadium adverts: renders content/UI/Adverts/Boards.scene once, for this match and all later
// ones.
class StartSession : public Component
{
    REFLECTED(StartSession);

public:
    static inline Listeners<> onSessionStarted;

    // A texture with eight adverts, one above the other. Null before the first match.
    static std::shared_ptr<Texture> GetCreatives();

protected:
    void OnStart() override;
};
