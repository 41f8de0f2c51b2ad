#pragma once

#include "engine/ui/Graphic.h"

#include <optional>

// Where a team is at home, for the globe. Those without a country of their own meet in the middle of the ocean.
Vector2 GetCountryTarget(int team);

// The earth, drawn in dots. It comes near when it is shown, and turns to the place that it is given. The wheel moves it a little.
class RotateGlobe final : public Graphic
{
public:
    // Radians: to the west of Greenwich, and to the north. GetCountryTarget has those of the teams.
    void rotateGlobeTo(Vector2 target);

    // Where a target is seen now, in parts of the globe's radius from its middle, y up. None on the far side.
    std::optional<Vector2> FindOnGlobe(Vector2 target) const;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(RotateGlobe);

    Vector3 GetPlace(float longitude, float latitude) const;
    float   GetZoom() const;

    Color   m_LandColor{ 0.455f, 0.89f, 0.949f, 1 };
    Vector2 m_Rotation{ 0, 0 };
    Vector2 m_Target{ 0, 0 };
    float   m_Distance       = 0;  // of the camera, in radii of the globe
    float   m_DistanceTarget = 0;
};
