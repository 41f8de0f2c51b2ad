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

void Surroundings::SetToNight()
{
    m_SkyColor     = { 0.24f, 0.31f, 0.50f };
    m_GroundColor  = { 0.17f, 0.23f, 0.17f };
    m_RimColor     = { 2.0f, 2.25f, 2.7f };
    m_HazeColor    = { 0.030f, 0.042f, 0.085f };
    m_HazePerMetre = 0.0016f;
    m_Exposure     = 0.66f;
    m_KeyOnGround  = 0.68f;
}

void Surroundings::OnEnable()
{
    Renderer::Get().Enlist(*this);
}

void Surroundings::OnDisable()
{
    Renderer::Get().Delist(*this);
}
