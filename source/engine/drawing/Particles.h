#pragma once

#include "engine/Random.h"
#include "engine/drawing/Drawable.h"

// Many small flat shapes that move by themselves: rain, dust, the stars of a firework. They start at the object in its forward
// direction, and don't follow it.
class Particles : public Drawable
{
    REFLECTED(Particles);

public:
    struct Range
    {
        float from = 0, to = 0;
    };

    Particles();

    void Play();
    void Stop() { m_IsPlaying = false; }  // existing particles continue
    void Clear() { m_Flying.clear(); }
    void Burst(int count);

    bool        GetIsPlaying() const { return m_IsPlaying; }
    std::size_t GetCount() const { return m_Flying.size(); }
    float       GetRate() const { return m_PerSecond; }
    void        SetRate(float perSecond) { m_PerSecond = perSecond; }

    // What a designer sets. Lengths are in metres.
    float   m_PerSecond     = 10;
    int     m_BurstCount    = 0;  // at once, each time it plays
    float   m_PlaySeconds   = 0;  // 0: until Stop is called
    Range   m_LifeSeconds   = { 1, 1 };
    Range   m_Speed         = { 1, 1 };
    float   m_SpreadDegrees = 20;    // the largest angle from forward; 180: all directions
    Vector3 m_StartArea     = Zero;  // around the object, along its axes
    Vector3 m_Acceleration  = Zero;  // in the world: gravity, wind
    float   m_Drag          = 0;     // the part of the speed that is lost per second
    float   m_StartSize     = 0.1f;
    float   m_EndSize       = 0.1f;
    Color   m_StartColor;
    Color   m_EndColor{ 1, 1, 1, 0 };
    float   m_StreakSeconds = 0;  // draws each as a streak as long as its way in this time, for rain

    Bounds GetBounds() const override;
    void   Collect(const View& view, DrawList& list) override;

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    struct Particle
    {
        Vector3 place    = Zero;
        Vector3 velocity = Zero;
        float   age      = 0;
        float   life     = 1;
    };

    void Emit();
    void Fly(float seconds);

    std::vector<Particle> m_Flying;
    bool                  m_IsPlaying     = true;
    float                 m_PlayedSeconds = 0;
    float                 m_Owed          = 0;  // the fraction of a particle that is left from the last frame
};
