#pragma once

#include "engine/Service.h"

#include <vector>

class Animator;
class Resources;

// Lets every active animator take its turn, in the order in which they were switched on.
class Animators : public Service<Animators>
{
public:
    // Teaches the resources to load clips (.clip) and state machines (.animator).
    static void RegisterAssets(Resources& resources);

private:
    friend class Animator;
    friend class Engine;

    void Add(Animator& animator);
    void Remove(Animator& animator);

    void Step(float seconds);           // actors
    void Frame(float unscaledSeconds);  // canvases; actors only show what was played since the last step

    struct Entry
    {
        Animator* animator   = nullptr;  // none once it is switched off
        bool      isOnCanvas = false;
    };
    using Turn = void (*)(const Entry& entry, float seconds);
    void GiveTurns(float seconds, Turn turn);

    std::vector<Entry> m_Entries;
};
