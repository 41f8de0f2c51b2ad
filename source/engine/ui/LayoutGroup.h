#pragma once

#include "engine/ui/UiRect.h"

// Arranges its active children, in sibling order. They have their own sizes, or those of their content. Children, sizes and
// spacing can change at any time.
class LayoutGroup : public Component
{
public:
    struct Padding
    {
        float left = 0, top = 0, right = 0, bottom = 0;
    };

    // The size that the children need for this width.
    virtual Vector2 Measure(float width)  = 0;
    virtual void    Arrange(Vector2 size) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

    const std::vector<UiRect*>& FindMembers();
    static void                 Place(UiRect& member, const Rectangle& fromTopLeft);
    static float                GetGrow(const UiRect& member) { return member.m_Grow; }

    Padding m_Padding;  // between its edges and the children

private:
    std::vector<UiRect*> m_Members;  // a member only to reuse its memory
};

// Arranges children side by side, or below each other.
class StackLayout final : public LayoutGroup
{
public:
    enum class Direction { Row, Column };
    enum class Align { Start, Middle, End, Fill };       // across the direction
    enum class Justify { Start, Middle, End, Between };  // along the direction, if no child grows

    void    SetSpacing(float spacing) { m_Spacing = spacing; }
    void    SetDirection(Direction direction) { m_Direction = direction; }
    Vector2 Measure(float width) override;
    void    Arrange(Vector2 size) override;

private:
    REFLECTED(StackLayout);

    Direction m_Direction        = Direction::Row;
    Align     m_Align            = Align::Middle;
    Justify   m_Justify          = Justify::Start;
    float     m_Spacing          = 0;
    bool      m_GrowsFromContent = false;  // children that grow share only what the contents of all leave over
};

// Cells of one size, row by row.
class GridLayout final : public LayoutGroup
{
public:
    void    SetSpacing(Vector2 spacing) { m_Spacing = spacing; }
    void    SetCellSize(Vector2 size) { m_CellSize = size; }
    void    SetColumns(int columns) { m_Columns = columns; }
    Vector2 Measure(float width) override;
    void    Arrange(Vector2 size) override;

private:
    REFLECTED(GridLayout);

    int     FindColumns(float width, std::size_t count) const;
    Vector2 FindCell(float width, int columns) const;

    int     m_Columns = 0;           // 0: as many as fit
    Vector2 m_CellSize{ 100, 100 };  // without a width, the columns share the whole width
    Vector2 m_Spacing{ 0, 0 };
};
