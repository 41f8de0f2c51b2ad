#pragma once

#include "engine/Math.h"

#include <span>

// Where the laws let fielders stand. Places are those for a right-handed striker.

bool GetIsInCircle(Vector3 place);      // the 30-yard circle that is drawn on the ground
bool GetIsBehindSquare(Vector3 place);  // on the leg side

// The powerplay phase of an innings, which restricts the field. None: Tests, and innings of unusual lengths.
enum class PowerPlay { None, First, Middle, Last };
PowerPlay GetPowerPlay(int overs, int ballsFaced);

inline constexpr int MostBehindSquare = 2;
inline constexpr int LeastOnEachSide  = 2;
int                  GetMostOutsideCircle(PowerPlay part);  // 9 without restrictions

enum class FieldFault { None, OutsideCircle, OneSided, BehindSquare };
FieldFault FindFieldFault(std::span<const Vector3> places, int mostOutsideCircle);

// The law that moving one fielder would break: first the one about the leg side, then the one about the two sides. If the field
// already breaks a law, every move that doesn't make it worse is allowed.
FieldFault FindMoveFault(std::span<const Vector3> places, std::size_t fielder, Vector3 target, int mostOutsideCircle);
