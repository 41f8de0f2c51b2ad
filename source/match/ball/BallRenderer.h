#pragma once

#include "engine/Handle.h"
#include "engine/drawing/MeshRenderer.h"

class TrailRenderer;
struct BallContact;

// Draws the ball so that it can be followed: never smaller than a least size on the screen, with a dark rim against pads, pitch
// and crowd, a spot on the ground below it that shows its height, and a trail as wide as it looks.
class BallRenderer : public MeshRenderer
{
    REFLECTED(BallRenderer);

public:
    Bounds GetBounds() const override;

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void Collect(const View& view, DrawList& list) override;

private:
    void    OnBallContact(const BallContact& contact);
    Vector3 GetShownPlace() const;

    float GetShownRadius(const View& view) const;
    void  AddRim(const View& view, DrawList& list, Vector3 center, float radius) const;
    void  AddGroundSpot(const View& view, DrawList& list, float radius) const;

    float                 m_LeastSize = 0.0125f;  // its diameter, as a part of the picture's height
    Handle<TrailRenderer> m_Trail;
    Matrix4               m_Shown{ 1 };      // the draw list points to it
    Vector3               m_ToBlade = Zero;  // from where it has touched the bat's box
    double                m_HitAt   = 0;     // seconds of game time
};
