#include "engine/drawing/Renderer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/SkyDome.h"
#include "engine/drawing/Surroundings.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <GLES3/gl3.h>

namespace
{
struct QualityLevel
{
    DrawingQuality quality;
    int            samples;
    float          resolution;
    bool           hasSunShadows;
    bool           isSimple;
};

constexpr std::array QualityLevels{
    //                                    samples  resolution  shadows  simple
    QualityLevel{ DrawingQuality::Low, 0, 0.5f, false, true },
    QualityLevel{ DrawingQuality::Middle, 0, 1.0f, true, false },
    QualityLevel{ DrawingQuality::Full, 4, 1.0f, true, false },
};
static_assert(QualityLevels.size() == static_cast<std::size_t>(DrawingQuality::Count));

constexpr float ShortestSunShadowSine = 0.05f;  // below it the sun is too low to throw shadows that end

template <class T>
void Remove(std::vector<T*>& list, T& one)
{
    std::erase(list, &one);
}
}

Renderer::Renderer()
    : m_SkyDome(std::make_unique<Mesh>(MakeSkyDome()))
{}

Renderer::~Renderer() = default;

void Renderer::Enlist(Camera& camera)
{
    m_Cameras.push_back(&camera);
}
void Renderer::Delist(Camera& camera)
{
    Remove(m_Cameras, camera);
}
void Renderer::Enlist(Drawable& drawable)
{
    m_Drawables.push_back(&drawable);
}
void Renderer::Delist(Drawable& drawable)
{
    Remove(m_Drawables, drawable);
}
void Renderer::Enlist(Light& light)
{
    m_Lights.push_back(&light);
}
void Renderer::Delist(Light& light)
{
    Remove(m_Lights, light);
}
void Renderer::Enlist(Surroundings& surroundings)
{
    m_Surroundings.push_back(&surroundings);
}
void Renderer::Delist(Surroundings& surroundings)
{
    Remove(m_Surroundings, surroundings);
}

void Renderer::Draw()
{
    Device& device = Device::Get();
    if (!device.GetCanDraw())
        return;

    Prepare();
    // A listener may switch cameras on and off, or give them another order.
    std::vector<Camera*> cameras = m_Cameras;
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](const Camera* a, const Camera* b) { return a->GetOrder() < b->GetOrder(); });
    for (Camera* camera : cameras)
        if (camera->GetTarget())
            DrawCamera(*camera, camera->GetTarget()->GetTarget());

    const QualityLevel& level      = QualityLevels[static_cast<std::size_t>(m_Settings.quality)];
    const float         resolution = std::clamp(m_Settings.resolution * level.resolution, 0.1f, 1.0f);
    const DrawingTarget window     = device.GetWindowTarget();
    const auto          width      = static_cast<int>(std::lround(static_cast<float>(window.width) * resolution));
    const auto          height     = static_cast<int>(std::lround(static_cast<float>(window.height) * resolution));
    m_Scene.SetUp(width, height, level.samples);

    bool hasPicture = false;
    for (Camera* camera : cameras)
        if (!camera->GetTarget())
        {
            DrawCamera(*camera, m_Scene.GetTarget());
            hasPicture = true;
        }

    device.SetTarget(window);
    if (!hasPicture)
    {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    else if (level.samples > 0 && resolution < 1)
    {
        m_Resolved.SetUp(width, height, 0);
        m_Scene.CopyTo(m_Resolved.GetTarget());
        m_Resolved.CopyTo(window);
    }
    else
        m_Scene.CopyTo(window);
}

void Renderer::DrawNow(Camera& camera)
{
    if (!Device::Get().GetCanDraw() || !camera.GetTarget())
        return;
    const DrawingTarget before = Device::Get().GetTarget();
    Prepare();
    DrawCamera(camera, camera.GetTarget()->GetTarget());
    Device::Get().SetTarget(before);
}

void Renderer::Prepare()
{
    FindLighting();
    m_Painter.GetBonePoses().Clear();
    for (Drawable* drawable : m_Drawables)
        drawable->Prepare(m_Painter.GetBonePoses());
    m_Painter.GetBonePoses().Upload();
    m_Painter.SetIsSimple(QualityLevels[static_cast<std::size_t>(m_Settings.quality)].isSimple);
}

void Renderer::FindLighting()
{
    m_Lighting = {};
    m_Sky      = nullptr;
    if (!m_Surroundings.empty())
    {
        const Surroundings& air = *m_Surroundings.back();
        m_Lighting.skyColor     = air.m_SkyColor;
        m_Lighting.groundColor  = air.m_GroundColor;
        m_Lighting.rimColor     = air.m_RimColor;
        m_Lighting.hazeColor    = air.m_HazeColor;
        m_Lighting.hazePerMetre = air.m_HazePerMetre;
        m_Lighting.exposure     = air.m_Exposure;
        m_Lighting.keyOnGround  = air.m_KeyOnGround;
        m_Sky                   = air.GetSky();
    }

    bool hasSun = false;
    for (const Light* light : m_Lights)
    {
        if (light->GetKind() == Light::Kind::Sun && !hasSun)
        {
            hasSun                   = true;
            m_Lighting.keyColor      = light->GetLinearColor();
            m_Lighting.keyDirection  = -light->GetTransform().GetForward();
            m_Lighting.hasSunShadows = light->GetHasShadows();
        }
        else if (light->GetKind() == Light::Kind::Floodlight &&
                 static_cast<std::size_t>(m_Lighting.floodlightCount) < m_Lighting.floodlights.size())
            m_Lighting.floodlights[static_cast<std::size_t>(m_Lighting.floodlightCount++)] = {
                light->GetTransform().GetPosition(), light->GetIntensity()
            };
    }
    // A scene with lamps but without a sun is dark apart from them.
    if (!hasSun && !m_Lights.empty())
        m_Lighting.keyColor = Zero;
}

void Renderer::DrawCamera(Camera& camera, const DrawingTarget& target)
{
    camera.onBeforeDraw.Call();

    const Rectangle& part   = camera.GetViewport();
    const auto       left   = static_cast<int>(std::lround(part.x * static_cast<float>(target.width)));
    const auto       bottom = static_cast<int>(std::lround(part.y * static_cast<float>(target.height)));
    const auto       width  = static_cast<int>(std::lround(part.width * static_cast<float>(target.width)));
    const auto       height = static_cast<int>(std::lround(part.height * static_cast<float>(target.height)));
    if (width <= 0 || height <= 0)
        return;

    View       view          = camera.MakeView(width, height, target.isUpsideDown);
    const bool hasSunShadows = QualityLevels[static_cast<std::size_t>(m_Settings.quality)].hasSunShadows &&
                               m_Lighting.hasSunShadows && m_Settings.shadowDistance > 0 &&
                               m_Lighting.keyDirection.y > ShortestSunShadowSine;
    if (hasSunShadows && m_SunShadows.Draw(m_Painter, view, m_Drawables, m_Lighting, m_Settings.shadowDistance))
        view.shadows = &m_SunShadows;

    Device::Get().SetTarget(target);
    glViewport(left, target.isUpsideDown ? target.height - bottom - height : bottom, width, height);
    glScissor(left, target.isUpsideDown ? target.height - bottom - height : bottom, width, height);
    glEnable(GL_SCISSOR_TEST);
    Clear(camera, target);

    Collect(view);
    if (camera.GetClearing() == Camera::Clearing::Sky)
        AddSky();
    m_List.Sort();
    m_Painter.Begin(view, m_Lighting, static_cast<float>(Clock::Get().GetRealSeconds()));
    m_Painter.Draw(m_List);
    glDisable(GL_SCISSOR_TEST);

    camera.onAfterDraw.Call();
}

void Renderer::Clear(const Camera& camera, const DrawingTarget&)
{
    const Camera::Clearing clearing = camera.GetClearing();
    if (clearing == Camera::Clearing::Nothing)
        return;

    // The sky covers everything anyway.
    const bool  clearsColor = clearing == Camera::Clearing::Color || (clearing == Camera::Clearing::Sky && !m_Sky);
    const Color color       = camera.GetColor();
    glDepthMask(GL_TRUE);
    glClearColor(color.red * color.alpha, color.green * color.alpha, color.blue * color.alpha, color.alpha);
    glClear(GL_DEPTH_BUFFER_BIT | (clearsColor ? GL_COLOR_BUFFER_BIT : 0u));
}

void Renderer::Collect(const View& view)
{
    m_List.Clear();
    for (Drawable* drawable : m_Drawables)
    {
        const bool isInLayer = (view.layers >> drawable->GetGameObject().GetLayer() & 1u) != 0;
        if (isInLayer && view.GetSees(drawable->GetBounds()))
            drawable->Collect(view, m_List);
    }
}

void Renderer::AddSky()
{
    static constexpr Matrix4 InPlace{ 1 };
    if (m_Sky)
        m_List.Add({ .geometry = &m_SkyDome->GetGeometry(),
                     .material = m_Sky.get(),
                     .pose     = { .toWorld = &InPlace },
                     .count    = static_cast<std::uint32_t>(m_SkyDome->GetData().indices.size()) });
}
