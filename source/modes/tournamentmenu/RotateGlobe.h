#pragma once

#include "engine/ui/Graphic.h"

#include <optional>

// The home of a team, as a target for the globe. Teams without a country share a place in the middle of the ocean.
Vector2 GetCountryTarget(int team);

// The earth, drawn in dots. When it is shown it comes nearer, and turns to the given place. The mouse wheel zooms a little.
class RotateGlobe final : public Graphic
{
public:
    // In radians, west of Greenwich and north. Use GetCountryTarget for teams.
    void rotateGlobeTo(Vector2 target);

    // Where a target is on the screen, in parts of the globe's radius from its middle, y up. None if it is on the far side.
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
