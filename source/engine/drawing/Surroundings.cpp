#include "engine/drawing/Surroundings.h"

#include "engine/drawing/Light.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"

REFLECT(Surroundings)
{
    FIELD(m_SkyColor);
    FIELD(m_GroundColor);
    FIELD(m_RimColor);
    FIELD(m_HazeColor);
    FIELD(m_HazePerMetre);
    FIELD(m_Exposure);
    FIELD(m_KeyOnGround);
    FIELD(m_Sky);
    OPTIONAL_FIELD(m_OnlyLight);
}

void Surroundings::OnEnable()
{
    Renderer::Get().Enlist(*this);
}

void Surroundings::OnDisable()
{
    Renderer::Get().Delist(*this);
}
