#pragma once

#include "engine/Handle.h"
#include "engine/time/Routine.h"
#include "engine/ui/Graphic.h"
#include "match/ball/Delivery.h"
#include "match/umpiring/Review.h"
#include "ui/Strokes.h"

class UIDRSSelection;
class VirtualCamera;

// Draws the way of a delivery over the pitch, from the bowler's hand to the stumps: its real way in red, the predicted one in
// blue. The animation stops where the ball pitched, where it hit the pad, and at the stumps. The rect must fill the screen.
class BallTracking final : public Graphic
{
    REFLECTED(BallTracking);

public:
    // Takes the delivery and the pad contact from the match's ball.
    TrackingFindings TrackDelivery();
    Routine          Play(Handle<UIDRSSelection> screen);
    void             Hide();

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    struct Viewpoint
    {
        Vector3 eye = Zero, aim = Zero;
        float   fieldOfViewDegrees = 0;
    };

    Routine     FlyTo(float seconds, Viewpoint view);
    void        MoveCamera(const Viewpoint& view);
    StrokePoint Project(Vector3 place, Vector2 size) const;  // as wide as a metre there; 0 behind the camera
    void        DrawMat(Canvas2D& canvas, Vector2 size) const;
    void        DrawTrack(Canvas2D& canvas, Vector2 size, float from, float to, Color color) const;
    void        DrawBall(Canvas2D& canvas, Vector2 size, float seconds, Color color) const;

    Handle<VirtualCamera> m_TrackingCamera;

    Delivery         m_Delivery;
    TrackingFindings m_Findings;
    Viewpoint        m_View;

    // Seconds after the release
    float m_Pitched = 0, m_Impact = 0, m_AtStumps = 0;
    float m_Shown = 0;
};
