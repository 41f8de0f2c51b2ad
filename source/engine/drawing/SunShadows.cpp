#include "engine/drawing/SunShadows.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Lighting.h"
#include "engine/drawing/Painter.h"

#include <GLES3/gl3.h>

namespace
{
constexpr int   PictureSize      = 2048;
constexpr float LargestHalfWidth = 26;  // in metres; in a wider map, a player's shadow would only be a few texels
constexpr float PixelsPerTexel   = 2.4f;
constexpr float WidthStep        = 2;  // the map grows in steps, so that the edges of shadows don't move slowly
constexpr float SunHeight        = 60;
constexpr float SunReach         = 160;
constexpr float Margin           = 0.5f;
// Smaller shadows aren't worth a lower resolution for all others.
constexpr float SmallestCasterPixels = 6;
}

SunShadows::~SunShadows()
{
    if (!m_Texture || !Device::GetIsRunning())
        return;
    glDeleteTextures(1, &m_Texture);
    glDeleteFramebuffers(1, &m_Frame);
}

bool SunShadows::Draw(Painter& painter, const View& camera, std::span<Drawable* const> drawables, const Lighting& lighting,
                      float shadowDistance)
{
    m_Reaches.clear();
    FindCasters(camera, drawables, shadowDistance);
    if (m_Casters.empty())
        return false;

    const View sun = FitSun(lighting);
    FindReaches(lighting);
    m_List.Clear();
    for (const Caster& caster : m_Casters)
        caster.drawable->CollectShadow(camera, m_List);
    m_List.Sort();

    MakePicture();
    const DrawingTarget before = Device::Get().GetTarget();
    Device::Get().SetTarget({ m_Frame, PictureSize, PictureSize, true });
    painter.DrawDepths(m_List, sun);
    Device::Get().SetTarget(before);
    return true;
}

void SunShadows::Rehearse(Painter& painter, const DrawList& list)
{
    MakePicture();
    Device::Get().SetTarget({ m_Frame, PictureSize, PictureSize, true });
    painter.DrawDepths(list, {});
}

void SunShadows::FindCasters(const View& camera, std::span<Drawable* const> drawables, float shadowDistance)
{
    m_Casters.clear();
    for (Drawable* drawable : drawables)
    {
        if (!drawable->GetCastsShadow())
            continue;
        const Bounds bounds   = drawable->GetBounds();
        const float  perMetre = camera.GetPixelsPerMetre(bounds.center);
        const float  pixels   = perMetre * bounds.extents.y * 2;
        if (pixels < SmallestCasterPixels || camera.GetDistance(bounds.center) > shadowDistance)
            continue;
        // People outside the picture may still cast shadows into it.
        Bounds wide = bounds;
        wide.extents += Vector3(bounds.extents.y * 3, 0, bounds.extents.y * 3);
        if (camera.GetSees(wide))
            m_Casters.push_back({ drawable, bounds, pixels, perMetre, camera.GetSees(bounds) });
    }
    // Somebody beside the picture may be near and large, but the camera's subject is more important.
    std::ranges::sort(m_Casters, std::greater(),
                      [](const Caster& caster) { return std::pair(caster.isInSight, caster.pixels); });
}

// Includes the largest shadows first, until the resolution would get too low.
View SunShadows::FitSun(const Lighting& lighting)
{
    const Matrix4 turn = glm::mat4_cast(glm::inverse(LookRotation(-lighting.keyDirection, Forward)));
    Vector3       lowest(std::numeric_limits<float>::max());
    Vector3       highest(std::numeric_limits<float>::lowest());
    // In close pictures, the texels of shadows must be small too.
    const float   largestHalf =
        std::min(LargestHalfWidth, PixelsPerTexel * PictureSize / 2 / std::max(m_Casters.front().pixelsPerMetre, 1.0f));
    std::erase_if(m_Casters, [&](const Caster& caster) {
        const Bounds  seen       = TransformBounds(turn, caster.bounds);
        const Vector3 newLowest  = glm::min(lowest, seen.center - seen.extents);
        const Vector3 newHighest = glm::max(highest, seen.center + seen.extents);
        if (std::max(newHighest.x - newLowest.x, newHighest.y - newLowest.y) > largestHalf * 2 &&
            caster.drawable != m_Casters.front().drawable)
            return true;
        lowest  = newLowest;
        highest = newHighest;
        return false;
    });

    const float width  = std::max(highest.x - lowest.x, highest.y - lowest.y) * 0.5f + Margin;
    const float half   = std::ceil(width / WidthStep) * WidthStep;
    const float texel  = half * 2 / PictureSize;
    Vector3     middle = (lowest + highest) * 0.5f;
    middle.x           = std::floor(middle.x / texel) * texel;
    middle.y           = std::floor(middle.y / texel) * texel;

    View sun;
    sun.forward = -lighting.keyDirection;
    sun.isFlat  = true;
    sun.SetToScreen(glm::ortho(-half, half, -half, half, 0.0f, SunReach) *
                    glm::translate(Matrix4(1), -middle + Vector3(0, 0, SunHeight)) * turn);
    m_ToShadow = glm::translate(Matrix4(1), Vector3(0.5f)) * glm::scale(Matrix4(1), Vector3(0.5f)) * sun.toScreen;
    return sun;
}

void SunShadows::FindReaches(const Lighting& lighting)
{
    const Vector3 perMetre = -lighting.keyDirection / std::max(lighting.keyDirection.y, 0.1f);
    for (const Caster& caster : m_Casters)
    {
        const Vector2 middle(caster.bounds.center.x, caster.bounds.center.z);
        const Vector2 half(caster.bounds.extents.x, caster.bounds.extents.z);
        const float   top = std::max(caster.bounds.center.y + caster.bounds.extents.y, 0.0f);
        const Vector2 tip = middle + Vector2(perMetre.x, perMetre.z) * top;
        m_Reaches.push_back({ glm::min(middle, tip) - half, glm::max(middle, tip) + half });
    }
}

bool SunShadows::GetReaches(const Bounds& bounds) const
{
    const Vector2 lowest(bounds.center.x - bounds.extents.x, bounds.center.z - bounds.extents.z);
    const Vector2 highest(bounds.center.x + bounds.extents.x, bounds.center.z + bounds.extents.z);
    return std::any_of(m_Reaches.begin(), m_Reaches.end(), [&](const Reach& reach) {
        return reach.lowest.x < highest.x && reach.highest.x > lowest.x && reach.lowest.y < highest.y &&
               reach.highest.y > lowest.y;
    });
}

void SunShadows::MakePicture()
{
    if (m_Texture)
        return;

    glGenTextures(1, &m_Texture);
    glBindTexture(GL_TEXTURE_2D, m_Texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, PictureSize, PictureSize, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT,
                 nullptr);
    for (const auto& [option, value] :
         { std::pair(GL_TEXTURE_MIN_FILTER, GL_LINEAR), std::pair(GL_TEXTURE_MAG_FILTER, GL_LINEAR),
           std::pair(GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE), std::pair(GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE),
           std::pair(GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE), std::pair(GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL) })
        glTexParameteri(GL_TEXTURE_2D, static_cast<GLenum>(option), value);

    const GLenum noColor = GL_NONE;
    glGenFramebuffers(1, &m_Frame);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, m_Texture, 0);
    glDrawBuffers(1, &noColor);
    glReadBuffer(GL_NONE);
}
