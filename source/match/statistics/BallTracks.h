#pragma once

#include "match/statistics/StatisticsPrefs.h"

class Delivery;

inline constexpr float HawkEyeEndZ = 10;  // the striker's stumps

// A delivery as the hawk-eye keeps it, without what came of it.
HawkEyeData MakeHawkEyeData(const Delivery& delivery);

// Places along a ball's way, at even times apart.
std::vector<Vector3> TraceDelivery(const HawkEyeData& delivery);  // from the hand to the stumps
std::vector<Vector3> TraceShot(const WagonWheelData& shot);       // from the bat to the fielder, the rope, or where a six lands
