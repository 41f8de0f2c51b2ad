#pragma once

#include "engine/Service.h"

#include <vector>

class Animator;
class Resources;

// Updates all active animators, in the order in which they were enabled.
class Animators : public Service<Animators>
{
public:
    // Teaches the resources to load clips (.clip) and state machines (.animator).
    static void RegisterAssets(Resources& resources);

    // Shows now what actors were told to play since their last pose, for code that places them after their turn in this frame.
    void ShowActors();

private:
    friend class Animator;
    friend class Engine;

    void Add(Animator& animator);
    void Remove(Animator& animator);

    void Step(float seconds);           // actors
    void Frame(float unscaledSeconds);  // those in real time; actors only show what was played since the last step

    struct Entry
    {
        Animator* animator     = nullptr;  // null after it was disabled
        bool      isInRealTime = false;
    };
    using Turn = void (*)(const Entry& entry, float seconds);
    void GiveTurns(float seconds, Turn turn);

    std::vector<Entry> m_Entries;
};
