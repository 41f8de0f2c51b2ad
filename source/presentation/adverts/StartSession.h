#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <memory>

class Texture;

// Starts the session of the in-stadium adverts: content/UI/Adverts/Boards.scene is painted once, and serves every later match.
class StartSession : public Component
{
    REFLECTED(StartSession);

public:
    static inline Listeners<> onSessionStarted;

    // Eight adverts, one above the other. None before the first match.
    static std::shared_ptr<Texture> GetCreatives();

protected:
    void OnStart() override;
};
