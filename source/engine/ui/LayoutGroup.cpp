#include "engine/ui/LayoutGroup.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

void LayoutGroup::OnEnable()
{
    UiRect::Of(GetGameObject()).m_Group = this;
}

void LayoutGroup::OnDisable()
{
    UiRect* rect = GetComponent<UiRect>();
    if (rect && rect->m_Group == this)
        rect->m_Group = nullptr;
}

const std::vector<UiRect*>& LayoutGroup::FindMembers()
{
    m_Members.clear();
    for (std::size_t i = 0; i < GetGameObject().GetChildCount(); ++i)
    {
        const GameObject* child = GetGameObject().GetChild(i);
        UiRect*           rect  = child->GetIsActive() ? child->Get<UiRect>() : nullptr;
        if (!rect)
            continue;
        rect->m_IsArranged = !rect->m_IsFree;
        if (rect->m_IsArranged)
            m_Members.push_back(rect);
    }
    return m_Members;
}

void LayoutGroup::Place(UiRect& member, const Rectangle& fromTopLeft)
{
    member.m_Arranged = fromTopLeft;
}

Vector2 StackLayout::Measure(float width)
{
    const bool                  isRow   = m_Direction == Direction::Row;
    const std::vector<UiRect*>& members = FindMembers();
    const float                 inner   = width - m_Padding.left - m_Padding.right;
    Vector2                     size{ 0, 0 };
    for (UiRect* member : members)
    {
        const Vector2 wanted = member->Measure(inner);
        size                 = isRow ? Vector2(size.x + wanted.x, std::max(size.y, wanted.y))
                                     : Vector2(std::max(size.x, wanted.x), size.y + wanted.y);
    }
    if (!members.empty())
        (isRow ? size.x : size.y) += m_Spacing * static_cast<float>(members.size() - 1);
    return size + Vector2(m_Padding.left + m_Padding.right, m_Padding.top + m_Padding.bottom);
}

void StackLayout::Arrange(Vector2 size)
{
    // First along the direction, then across it.
    const int     along = m_Direction == Direction::Row ? 0 : 1;
    const int     cross = 1 - along;
    const Vector2 start{ m_Padding.left, m_Padding.top };
    const Vector2 inner = size - start - Vector2(m_Padding.right, m_Padding.bottom);

    const std::vector<UiRect*>& members = FindMembers();
    std::vector<Vector2>        sizes;
    sizes.reserve(members.size());
    float left  = inner[along] - m_Spacing * static_cast<float>(std::max<std::size_t>(members.size(), 1) - 1);
    float grows = 0;
    for (UiRect* member : members)
    {
        sizes.push_back(member->Measure(inner.x));
        grows += GetGrow(*member);
        if (GetGrow(*member) <= 0 || m_GrowsFromContent)
            left -= sizes.back()[along];
    }

    float place   = start[along];
    float spacing = m_Spacing;
    if (grows <= 0 && m_Justify == Justify::Between && members.size() > 1)
        spacing += left / static_cast<float>(members.size() - 1);
    else if (grows <= 0 && m_Justify != Justify::Start)
        place += m_Justify == Justify::End ? left : left / 2;

    for (std::size_t i = 0; i < members.size(); ++i)
    {
        Vector2& own = sizes[i];
        if (GetGrow(*members[i]) > 0)
        {
            own[along] = std::max(0.0f, (m_GrowsFromContent ? own[along] : 0) + left * GetGrow(*members[i]) / grows);
            if (along == 0)
                own.y = members[i]->Measure(own.x).y;  // texts may need more lines in the available width
        }
        if (m_Align == Align::Fill)
            own[cross] = inner[cross];
        const float rest = inner[cross] - own[cross];
        Vector2     corner;
        corner[along] = place;
        corner[cross] = start[cross] + (m_Align == Align::Middle ? rest / 2 : m_Align == Align::End ? rest : 0);
        Place(*members[i], { corner.x, corner.y, own.x, own.y });
        place += own[along] + spacing;
    }
}

int GridLayout::FindColumns(float width, std::size_t count) const
{
    const int most = std::max(1, static_cast<int>(count));
    if (m_Columns > 0)
        return m_Columns;
    if (m_CellSize.x <= 0 || !std::isfinite(width))
        return most;
    const float fitting = (width - m_Padding.left - m_Padding.right + m_Spacing.x + 0.01f) / (m_CellSize.x + m_Spacing.x);
    return std::clamp(static_cast<int>(fitting), 1, most);
}

Vector2 GridLayout::FindCell(float width, int columns) const
{
    if (m_CellSize.x > 0)
        return m_CellSize;
    const float inner = width - m_Padding.left - m_Padding.right - m_Spacing.x * static_cast<float>(columns - 1);
    return { std::isfinite(inner) ? std::max(inner / static_cast<float>(columns), 0.0f) : 0, m_CellSize.y };
}

Vector2 GridLayout::Measure(float width)
{
    const std::size_t count   = FindMembers().size();
    const int         columns = FindColumns(width, count);
    const int         rows    = (static_cast<int>(count) + columns - 1) / columns;
    const Vector2     cells{ std::min(columns, static_cast<int>(count)), rows };
    return cells * FindCell(width, columns) + glm::max(cells - 1.0f, Vector2(0)) * m_Spacing +
           Vector2(m_Padding.left + m_Padding.right, m_Padding.top + m_Padding.bottom);
}

void GridLayout::Arrange(Vector2 size)
{
    const std::vector<UiRect*>& members = FindMembers();
    const int                   columns = FindColumns(size.x, members.size());
    const Vector2               cell    = FindCell(size.x, columns);
    Vector2                     step    = cell + m_Spacing;
    // What is left of the width widens the gaps between full rows.
    if (m_Columns == 0 && columns > 1 && members.size() > static_cast<std::size_t>(columns))
        step.x = (size.x - m_Padding.left - m_Padding.right - cell.x) / static_cast<float>(columns - 1);
    for (std::size_t i = 0; i < members.size(); ++i)
    {
        const int     at     = static_cast<int>(i);
        const Vector2 corner = Vector2(m_Padding.left, m_Padding.top) + Vector2(at % columns, at / columns) * step;
        Place(*members[i], { corner.x, corner.y, cell.x, cell.y });
    }
}

REFLECT_ENUM(StackLayout::Direction, Row, Column)
REFLECT_ENUM(StackLayout::Align, Start, Middle, End, Fill)
REFLECT_ENUM(StackLayout::Justify, Start, Middle, End, Between)

REFLECT(LayoutGroup::Padding)
{
    FIELD(left);
    FIELD(top);
    FIELD(right);
    FIELD(bottom);
}

REFLECT(StackLayout)
{
    FIELD(m_Direction);
    FIELD(m_Align);
    FIELD(m_Justify);
    FIELD(m_Spacing);
    FIELD(m_GrowsFromContent);
    FIELD(m_Padding);
}

REFLECT(GridLayout)
{
    FIELD(m_Columns);
    FIELD(m_CellSize);
    FIELD(m_Spacing);
    FIELD(m_Padding);
}
