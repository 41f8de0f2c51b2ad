#include "match/ball/VirtualGridOverlay.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT_ENUM(VirtualGridOverlay::Direction, kDirXY, kDirXZ)

REFLECT(VirtualGridOverlay)
{
    FIELD(m_CellHorizontal);
    FIELD(m_CellVertical);
    FIELD(m_StartPosition);
    FIELD(m_CellSidesLength);
    FIELD(m_FlipGrid);
    FIELD(m_GridDirection);
}

CellGrid VirtualGridOverlay::GetGrid() const
{
    const float up = m_GridDirection == Direction::kDirXY ? m_StartPosition.y : m_StartPosition.z;
    return { m_CellHorizontal, m_CellVertical, Vector2(m_CellSidesLength), { -std::abs(m_StartPosition.x), up } };
}

int VirtualGridOverlay::GetPositionOnGrid(Vector3 target, Vector3& cellPos) const
{
    const Vector3 local = target - GetTransform().GetPosition();
    const float   along = m_GridDirection == Direction::kDirXY ? local.y : local.z;
    const int     cell  = GetGrid().GetCell({ m_FlipGrid ? -local.x : local.x, along });
    cellPos             = GetCellPosition(cell);
    return cell;
}

Vector3 VirtualGridOverlay::GetCellPosition(int cellIndex) const
{
    if (cellIndex < 1 || cellIndex > GetCellCount())
        return Zero;
    const Vector2 center = GetGrid().GetCenter(cellIndex);
    const float   x      = m_FlipGrid ? -center.x : center.x;
    return GetTransform().GetPosition() + (m_GridDirection == Direction::kDirXY ? Vector3(x, center.y, m_StartPosition.z)
                                                                                : Vector3(x, m_StartPosition.y, center.y));
}
