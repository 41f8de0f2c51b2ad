#pragma once

#include "engine/Handle.h"
#include "engine/ui/Graphic.h"

#include <functional>
#include <vector>

class Camera;

// The way of one ball.
struct Flight
{
    std::function<std::vector<Vector3>()> trace;  // called when its line begins, to spread the work over many frames
    Color                                 color;
    float                                 startSeconds = 0;
};

// Shows the empty ground with its own camera, and draws the ways of balls over it, which grow in real time. They are drawn on
// the canvas for smooth edges, so the rect must fill the screen. The camera runs while the object is active.
class FlightView final : public Graphic
{
    REFLECTED(FlightView);

public:
    // With half the pace, the camera takes twice as long.
    void Show(std::vector<Flight> flights, float cameraPace = 1);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    struct Line
    {
        Flight               flight;
        std::vector<Vector3> places;
    };

    bool GetIsStill() const;  // everything has arrived
    void MoveCamera();
    void DrawLine(Canvas2D& canvas, Vector2 size, const Line& line, bool isShadow) const;

    // The camera flies from the first place over the second to the third, and its aim moves with it.
    Vector3 m_CamStart = Zero, m_CamMiddle = Zero, m_CamEnd = Zero;
    Vector3 m_AimStart = Zero, m_AimEnd = Zero;
    float   m_CamSeconds      = 2;
    float   m_FieldOfView     = 40;  // degrees
    float   m_WidthMetres     = 0.05f;
    float   m_BallMetres      = 0.05f;  // the radius of the dot at a line's head
    float   m_PlacesPerSecond = 40;
    bool    m_MarksBounce     = false;

    std::vector<Line> m_Lines;
    float             m_Seconds       = 0;  // since the lines began
    float             m_CameraSeconds = 0;
    float             m_CameraPace    = 1;
    Handle<Camera>    m_Camera;
    Handle<Camera>    m_MatchCamera;
};
