#pragma once

#include "engine/time/Routine.h"

#include <functional>

class GameObject;

inline constexpr float SecondsToTurnACard = 0.4f;

// Turns a card on a canvas over. `atHalf` changes its content while only the edge is visible. Ends early if the card is
// destroyed.
Routine TurnCard(GameObject& card, std::function<void()> atHalf);
