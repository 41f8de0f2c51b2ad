#pragma once

#include "engine/Math.h"

// Simple signs, for trophies and tattoos.
enum class Emblem { Ring, Star, Diamond, Bolt, Crescent, Sun, Leaf, Waves, Crown, Shield };

// Negative inside; the emblem is about one unit wide and high.
float DistanceToEmblem(Emblem emblem, Vector2 place);
