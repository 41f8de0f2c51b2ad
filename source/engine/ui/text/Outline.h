#pragma once

#include "engine/Math.h"

#include <cstdint>
#include <string_view>
#include <vector>

// A flat shape: closed loops of straight pieces, into which curves are cut as they are added. y points down.
class Outline
{
public:
    // What counts as inside where loops lie over each other.
    enum class Rule { NonZero, EvenOdd };

    void MoveTo(Vector2 point);  // begins a loop; the one before it is closed
    void LineTo(Vector2 point);
    void QuadraticTo(Vector2 control, Vector2 point);
    void CubicTo(Vector2 firstControl, Vector2 secondControl, Vector2 point);
    void ArcTo(Vector2 radii, bool isLarge, bool isClockwise, Vector2 point);

    // Path data as vector drawings write it: "M24 5 4 23h6v18a2 2 0 0 0 2 2z". False if it is malformed; what came
    // before the fault is kept.
    bool AddPath(std::string_view data);

    // The same line as an area of that width, cut into dashes if they have a length.
    Outline MakeStroke(float width, float dashLength = 0, float gapLength = 0) const;

    void Transform(Vector2 scale, Vector2 offset);  // scaled first

    const std::vector<std::vector<Vector2>>& GetLoops() const { return m_Loops; }

    Rule rule = Rule::NonZero;

private:
    std::vector<std::vector<Vector2>> m_Loops;
};
