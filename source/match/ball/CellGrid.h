#pragma once

#include "engine/Math.h"

// Cells over a plane, numbered from 1, row after row. The caller places the plane.
struct CellGrid
{
    int     columns = 0;
    int     rows    = 0;
    Vector2 cell    = Vector2(1);  // its size
    Vector2 first   = Vector2(0);  // the middle of cell 1

    constexpr int GetCount() const { return columns * rows; }
    constexpr int GetColumn(int number) const { return (number - 1) % columns; }
    constexpr int GetRow(int number) const { return (number - 1) / columns; }

    Vector2 GetCenter(int number) const
    {
        return first + cell * Vector2(static_cast<float>(GetColumn(number)), static_cast<float>(GetRow(number)));
    }

    // 0 outside the grid. A place between two cells belongs to the higher number.
    int GetCell(Vector2 place) const
    {
        const Vector2 at     = glm::floor((place - first) / cell + 0.5f);
        const auto    column = static_cast<int>(at.x), row = static_cast<int>(at.y);
        return column < 0 || row < 0 || column >= columns || row >= rows ? 0 : row * columns + column + 1;
    }

    int GetNearestCell(Vector2 place) const { return GetCell(glm::clamp(place, first, GetCenter(GetCount()))); }
};
