#include "match/batting/BatsmanAnimData.h"

#include "engine/reflection/Reflect.h"

REFLECT(BatsmanAnimData)
{
    FIELD(Clips);
}
