#pragma once

#include "engine/Math.h"

#include <limits>

// Computes the smallest box around some places.
class BoundsBuilder
{
public:
    void Include(Vector3 place)
    {
        m_Lowest  = glm::min(m_Lowest, place);
        m_Highest = glm::max(m_Highest, place);
    }

    // `room` enlarges it on all sides. An empty builder gives empty bounds.
    Bounds Get(float room = 0) const
    {
        return m_Lowest.x > m_Highest.x ? Bounds{}
                                        : Bounds{ (m_Lowest + m_Highest) * 0.5f, (m_Highest - m_Lowest) * 0.5f + room };
    }

private:
    Vector3 m_Lowest{ std::numeric_limits<float>::max() };
    Vector3 m_Highest{ std::numeric_limits<float>::lowest() };
};
