#pragma once

#include "engine/Math.h"

#include <cstdint>
#include <string_view>
#include <vector>

// A flat shape of closed loops. Curves are converted into straight pieces. y points down.
class Outline
{
public:
    // Decides what is inside if loops overlap.
    enum class Rule { NonZero, EvenOdd };

    void MoveTo(Vector2 point);  // starts a new loop, and closes the last one
    void LineTo(Vector2 point);
    void QuadraticTo(Vector2 control, Vector2 point);
    void CubicTo(Vector2 firstControl, Vector2 secondControl, Vector2 point);
    void ArcTo(Vector2 radii, bool isLarge, bool isClockwise, Vector2 point);

    // Adds a path in the notation of SVG: "M24 5 4 23h6v18a2 2 0 0 0 2 2z". False if it has a mistake; everything before it is
    // kept.
    bool AddPath(std::string_view data);

    // Converts the line into an area of this width, with dashes if they have a length.
    Outline MakeStroke(float width, float dashLength = 0, float gapLength = 0) const;

    void Transform(Vector2 scale, Vector2 offset);  // scaled first

    const std::vector<std::vector<Vector2>>& GetLoops() const { return m_Loops; }

    Rule rule = Rule::NonZero;

private:
    std::vector<std::vector<Vector2>> m_Loops;
};
