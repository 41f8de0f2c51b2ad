#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/ball/CellGrid.h"

// Cells over the pitch, or upright at the batsman, numbered from 1 row after row. They lie at the object's place; how it is
// turned doesn't matter.
class VirtualGridOverlay : public Component
{
    REFLECTED(VirtualGridOverlay);

public:
    enum class Direction { kDirXY, kDirXZ };  // rows grow up, or along the pitch

    // 0 outside, with no place either. What lies between two cells belongs to the one further right or further on.
    int     GetPositionOnGrid(Vector3 target, Vector3& cellPos) const;
    Vector3 GetCellPosition(int cellIndex) const;  // its middle
    int     GetCellCount() const { return m_CellHorizontal * m_CellVertical; }

    // Mirrored about the object: for a left-hander, or the other side of the wicket.
    void FlipGrid(bool bFlip) { m_FlipGrid = bFlip; }
    bool GetIsGridFlipped() const { return m_FlipGrid; }

private:
    CellGrid GetGrid() const;  // not mirrored, as it lies at the origin

    int       m_CellHorizontal  = 32;
    int       m_CellVertical    = 18;
    Vector3   m_StartPosition   = Vector3(-1.75f, 0.25f, 0);  // the middle of cell 1
    float     m_CellSidesLength = 1;
    bool      m_FlipGrid        = false;
    Direction m_GridDirection   = Direction::kDirXY;
};
