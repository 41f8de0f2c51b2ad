/*
 * Moves a cloud of short-lived particles on the processor and turns it into camera-facing sprites.
 * Each frame, OnFrame first lets Fly move and remove the existing ones, then emits new ones
 * through Burst and Emit while it plays. Collect writes six vertices per particle into the draw
 * list. Places and velocities are in the world, so particles don't follow the object once they
 * have started.
 */
#include "engine/drawing/Particles.h"

#include "engine/drawing/BoundsBuilder.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Strip.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"

REFLECT(Particles::Range)
{
    FIELD(from);
    FIELD(to);
}

REFLECT(Particles)
{
    Base<Drawable>();
    FIELD(m_PerSecond);
    FIELD(m_BurstCount);
    FIELD(m_PlaySeconds);
    FIELD(m_LifeSeconds);
    FIELD(m_Speed);
    FIELD(m_SpreadDegrees);
    FIELD(m_StartArea);
    FIELD(m_Acceleration);
    FIELD(m_Drag);
    FIELD(m_StartSize);
    FIELD(m_EndSize);
    FIELD(m_StartColor);
    FIELD(m_EndColor);
    FIELD(m_StreakSeconds);
    FIELD(m_IsPlaying);
    METHOD(Play);
    METHOD(Stop);
    METHOD(Burst);
}

namespace
{
// Limits wrong rates in files.
constexpr std::size_t MostParticles = 20000;

const Material& GetSpark()
{
    static const Material material("Spark");
    return material;
}

// A random direction within this angle around forward.
Vector3 PickDirection(float spreadDegrees)
{
    // Picks the cosine evenly, not the angle, which spreads directions evenly over the sphere;
    // even angles would crowd around forward. For 60 degrees, `along` lies between 0.5 and 1; for
    // 180, between -1 and 1.
    const float along = Lerp(1, std::cos(std::min(spreadDegrees, 180.0f) * RadiansPerDegree), Random::Other().Part());
    // Rounding could make the difference slightly negative, and its root would not be a number.
    const float side  = std::sqrt(std::max(1 - along * along, 0.0f));
    const float turn  = Random::Other().Float(0, 2 * Pi);
    return { std::cos(turn) * side, std::sin(turn) * side, along };
}
}

Particles::Particles()
{
    SetCastsShadow(false);
}

void Particles::OnEnable()
{
    Drawable::OnEnable();
    // Being disabled doesn't end playing, so the time and the burst start again here.
    if (m_IsPlaying)
        Play();
}

void Particles::Play()
{
    m_IsPlaying     = true;
    m_PlayedSeconds = 0;
    Burst(m_BurstCount);
}

void Particles::Burst(int count)
{
    for (int i = 0; i < count && m_Flying.size() < MostParticles; ++i)
        Emit();
}

void Particles::Emit()
{
    Random&          random = Random::Other();
    const Transform& from   = GetTransform();
    // m_StartArea is half the size of the box: 2 means from -2 to 2 along that axis.
    const Vector3    start  = m_StartArea * Vector3(random.Float(-1, 1), random.Float(-1, 1), random.Float(-1, 1));
    m_Flying.push_back(
        { .place    = from.GetPosition() + from.ToWorldDirection(start),
          .velocity = from.ToWorldDirection(PickDirection(m_SpreadDegrees)) * random.Float(m_Speed.from, m_Speed.to),
          .life     = std::max(random.Float(m_LifeSeconds.from, m_LifeSeconds.to), 1e-3f) });
}

void Particles::OnFrame()
{
    const float seconds = Clock::Get().GetFrameSeconds();
    // Comes before the check, so that particles finish their flight after Stop.
    Fly(seconds);
    if (!m_IsPlaying)
        return;

    m_PlayedSeconds += seconds;
    if (m_PlaySeconds > 0 && m_PlayedSeconds > m_PlaySeconds)
    {
        Stop();
        return;
    }
    // Carries fractions over to the next frame: 100 per second in frames of 0.025 s are 2.5, so 2
    // start and 0.5 is left, then 3. The limits ignore negative rates and keep the number small
    // enough for an int.
    m_Owed += std::clamp(m_PerSecond * seconds, 0.0f, static_cast<float>(MostParticles));
    const float whole = std::floor(m_Owed);
    m_Owed -= whole;
    Burst(static_cast<int>(whole));
}

void Particles::Fly(float seconds)
{
    // A power of the time, so the frame rate doesn't matter: with a drag of 0.25, two frames of
    // half a second keep 0.866 each, together 0.75.
    const float kept = std::pow(1 - std::clamp(m_Drag, 0.0f, 1.0f), seconds);
    for (Particle& particle : m_Flying)
    {
        particle.velocity = particle.velocity * kept + m_Acceleration * seconds;
        particle.place += particle.velocity * seconds;
        particle.age += seconds;
    }
    // What is left is younger than its life, so `part` in Collect stays below 1.
    std::erase_if(m_Flying, [](const Particle& particle) { return particle.age >= particle.life; });
}

Bounds Particles::GetBounds() const
{
    BoundsBuilder bounds;
    for (const Particle& particle : m_Flying)
        bounds.Include(particle.place);
    return bounds.Get(std::max(m_StartSize, m_EndSize));
}

void Particles::Collect(const View& view, DrawList& list)
{
    constexpr std::array Corners{ Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 0), Vector2(1, 1), Vector2(0, 1) };
    if (m_Flying.empty())
        return;

    // The whole cloud has one distance for sorting; its particles aren't sorted among themselves.
    const std::span<SpriteVertex> vertices =
        list.AddSprites(GetMaterialOr(GetSpark()), m_Flying.size() * Corners.size(), view.GetDistance(GetBounds().center));
    std::size_t next = 0;
    for (const Particle& particle : m_Flying)
    {
        const float part  = particle.age / particle.life;
        const float half  = Lerp(m_StartSize, m_EndSize, part) / 2;
        const Color tint  = Lerp(m_StartColor, m_EndColor, part);
        Vector3     right = view.right * half;
        Vector3     up    = view.up * half;
        if (m_StreakSeconds > 0)
        {
            // Half the streak, as `up` goes both ways from the middle: 8 per second for 0.05 s
            // gives a length of 0.4.
            up    = particle.velocity * (m_StreakSeconds / 2);
            right = glm::cross(up, view.eye - particle.place);
            // A particle that stands still or flies straight at the eye has no sideways direction.
            // The minimum gives it no width and avoids dividing by zero.
            right *= half / std::max(glm::length(right), 1e-6f);
        }
        // Multiplied by alpha, as Painter's blending for transparent shaders expects.
        const Vector4 color = Vector4(tint.red, tint.green, tint.blue, 1) * tint.alpha;
        for (const Vector2 corner : Corners)
            vertices[next++] = { particle.place + right * (corner.x * 2 - 1) + up * (1 - corner.y * 2), corner, color };
    }
}
