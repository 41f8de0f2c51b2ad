#pragma once

#include "engine/Math.h"

#include <LinearMath/btVector3.h>

// For the source files of this folder only.
inline btVector3 ToBullet(Vector3 vector)
{
    return { vector.x, vector.y, vector.z };
}

inline Vector3 FromBullet(const btVector3& vector)
{
    return { vector.x(), vector.y(), vector.z() };
}
