#pragma once

#include "engine/time/Routine.h"

#include <functional>

class GameObject;

// Turns a card on a canvas over. `atHalf` changes its content while only the edge is visible. Ends early if the card is
// destroyed.
Routine TurnCard(GameObject& card, float seconds, std::function<void()> atHalf);
