#pragma once

#include "engine/Math.h"

#include <span>

// Where the laws let fielders stand. Places are those for a right-handed striker.

bool GetIsInCircle(Vector3 place);      // the one of 30 yards that is drawn on the ground
bool GetIsBehindSquare(Vector3 place);  // on the leg side

// The part of an innings by which the field is restricted. None: Tests, and innings of odd lengths.
enum class PowerPlay { None, First, Middle, Last };
PowerPlay GetPowerPlay(int overs, int ballsFaced);

inline constexpr int MostBehindSquare = 2;
inline constexpr int LeastOnEachSide  = 2;
int                  GetMostOutsideCircle(PowerPlay part);  // 9 without restrictions

enum class FieldFault { None, OutsideCircle, OneSided, BehindSquare };
FieldFault FindFieldFault(std::span<const Vector3> places, int mostOutsideCircle);

// The law that one fielder's move would break; of several, that of the leg side, then that of the two sides. A field that breaks a
// law already may be changed in any way that doesn't make it worse.
FieldFault FindMoveFault(std::span<const Vector3> places, std::size_t fielder, Vector3 target, int mostOutsideCircle);
