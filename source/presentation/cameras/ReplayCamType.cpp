#include "presentation/cameras/ReplayCamType.h"

#include "engine/reflection/Reflect.h"

REFLECT(ReplayCamType)
{
    FIELD(m_Views);
}

bool ReplayCamType::GetShows(Defines::ReplayCameraType view) const
{
    return std::ranges::find(m_Views, view) != m_Views.end();
}
