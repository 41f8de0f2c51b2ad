#pragma once

#include "match/statistics/StatisticsPrefs.h"

class Delivery;

inline constexpr float HawkEyeEndZ = 10;  // the striker's stumps

// The data of a delivery for the hawk-eye graph, still without its result.
HawkEyeData MakeHawkEyeData(const Delivery& delivery);

// Points of a ball's way, in equal intervals of time.
std::vector<Vector3> TraceDelivery(const HawkEyeData& delivery);  // from the hand to the stumps
std::vector<Vector3> TraceShot(const WagonWheelData& shot);       // from the bat to the fielder, the rope, or where a six lands
