#pragma once

#include "engine/drawing/Drawable.h"

// A line through several places, such as the path of a ball or a wagon wheel.
class LineRenderer : public Drawable
{
    REFLECTED(LineRenderer);

public:
    LineRenderer();

    const std::vector<Vector3>& GetPlaces() const { return m_Places; }
    void                        SetPlaces(std::vector<Vector3> places) { m_Places = std::move(places); }
    void                        SetPlace(std::size_t index, Vector3 place);  // adds places if necessary

    // If false, the places move with the object.
    void SetIsInWorld(bool isInWorld) { m_IsInWorld = isInWorld; }

    // Metres and colours at both ends.
    void SetWidth(float start, float end);
    void SetColors(Color start, Color end);

    Bounds GetBounds() const override;
    void   Collect(const View& view, DrawList& list) override;

private:
    Vector3 GetWorldPlace(std::size_t index) const;

    std::vector<Vector3> m_Places;
    bool                 m_IsInWorld  = true;
    float                m_StartWidth = 0.1f;
    float                m_EndWidth   = 0.1f;
    Color                m_StartColor;
    Color                m_EndColor;
};
