#pragma once

#include "engine/time/Routine.h"

#include <functional>

class GameObject;

inline constexpr float SecondsToTurnACard = 0.4f;

// A card on a canvas turns over: `atHalf` changes what it shows while only its edge is seen. It ends early if the card is gone.
Routine TurnCard(GameObject& card, std::function<void()> atHalf);
