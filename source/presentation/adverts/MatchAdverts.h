#pragma once

#include "engine/scenes/Component.h"

#include <functional>

class Resume;

// Asks for an interstitial after the score card of an over, an innings or a session, and at the end of the match.
class MatchAdverts : public Component
{
    REFLECTED(MatchAdverts);

public:
    // Also called for a match that was given up, which doesn't reach that stage.
    static void OnMatchEnd(std::function<void()> resume);

protected:
    void OnStart() override;

private:
    static void OnInterval(Resume resume);
};
