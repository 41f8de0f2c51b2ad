#pragma once

#include "engine/Math.h"

#include <LinearMath/btVector3.h>

// Only for source files of this folder.
inline btVector3 ToBullet(Vector3 vector)
{
    return { vector.x, vector.y, vector.z };
}

inline Vector3 FromBullet(const btVector3& vector)
{
    return { vector.x(), vector.y(), vector.z() };
}
