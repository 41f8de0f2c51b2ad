#pragma once

#include "engine/scenes/Component.h"

class Resume;

// Asks for an interstitial after the score card of an over, an innings or a session, and at the end of the match.
class MatchAdverts : public Component
{
    REFLECTED(MatchAdverts);

protected:
    void OnStart() override;

private:
    static void OnInterval(Resume resume);
    static void OnMatchEnd(Resume resume);
};
