#pragma once

#include "engine/drawing/Drawable.h"

#include <deque>

// A band that follows a moving object and fades after some time. Parts close to the camera aren't drawn wider than at the
// object.
class TrailRenderer : public Drawable
{
    REFLECTED(TrailRenderer);

public:
    TrailRenderer();

    void SetSeconds(float seconds) { m_Seconds = seconds; }  // how long each point stays
    void SetWidth(float start, float end);                   // metres; the start is at the object
    void SetColors(Color start, Color end);
    void SetShift(Vector3 shift) { m_Shift = shift; }  // where it grows, seen from its object

    // If false, no points are added, and the trail gets shorter.
    bool GetIsGrowing() const { return m_IsGrowing; }
    void SetIsGrowing(bool isGrowing) { m_IsGrowing = isGrowing; }
    void Clear() { m_Trail.clear(); }  // call it after moving the object to another place

    Bounds GetBounds() const override;
    void   Collect(const View& view, DrawList& list) override;

protected:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    struct Place
    {
        Vector3 place = Zero;
        double  at    = 0;  // seconds of game time
    };

    std::deque<Place> m_Trail;  // the newest first
    float             m_Seconds    = 0.15f;
    float             m_StartWidth = 0.07f;
    float             m_EndWidth   = 0;
    Color             m_StartColor{ 1, 1, 1, 0.75f };
    Color             m_EndColor{ 1, 1, 1, 0 };
    bool              m_IsGrowing = true;
    Vector3           m_Shift     = Zero;
};
