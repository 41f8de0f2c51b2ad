#include "engine/ui/LongList.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/ScrollView.h"

REFLECT(LongList)
{
    FIELD(m_Spacing);
}

namespace
{
constexpr int SpareRows = 2;  // additional rows at each end, so that keys can reach them
}

void LongList::Show(int count, FillHandler fill)
{
    m_Count = count;
    m_Fill  = std::move(fill);

    ScrollView& view    = *GetComponent<ScrollView>();
    UiRect&     content = *view.GetContent();
    if (m_Rows.empty())
        m_Rows.push_back({ content.GetGameObject().GetChild(0) });
    const float height = UiRect::Of(*m_Rows.front().object.Get()).GetSize().y;
    m_RowStep          = height + m_Spacing;
    content.SetSize({ content.GetSize().x, static_cast<float>(count) * m_RowStep - m_Spacing });
    view.SetPosition({ 0, 0 });

    const int seen = static_cast<int>(std::ceil(UiRect::Of(GetGameObject()).GetSize().y / m_RowStep)) + 1;
    MakeRows(std::min(count, seen + 2 * SpareRows));
    Refresh();
}

void LongList::MakeRows(int count)
{
    GameObject& sample = *m_Rows.front().object.Get();
    while (static_cast<int>(m_Rows.size()) < count)
        m_Rows.push_back({ &sample.Clone(sample.GetParent()) });
    for (std::size_t i = 0; i < m_Rows.size(); ++i)
        m_Rows[i].object.Get()->SetActive(static_cast<int>(i) < count);
}

void LongList::Refresh()
{
    for (Row& row : m_Rows)
        row.index = -1;
    m_LastPlace = -1;
    Place();
}

void LongList::ShowRow(int index)
{
    ScrollView& view   = *GetComponent<ScrollView>();
    const float hidden = view.GetContent()->GetSize().y - UiRect::Of(GetGameObject()).GetSize().y;
    if (hidden > 0)
        view.SetPosition({ 0, std::clamp(static_cast<float>(index) * m_RowStep / hidden, 0.0f, 1.0f) });
}

void LongList::OnLateFrame()
{
    if (m_Fill)
        Place();
}

void LongList::Place()
{
    ScrollView& view   = *GetComponent<ScrollView>();
    const float hidden = view.GetContent()->GetSize().y - UiRect::Of(GetGameObject()).GetSize().y;
    const float place  = std::max(hidden, 0.0f) * view.GetPosition().y;
    if (place == m_LastPlace)
        return;
    m_LastPlace = place;

    const int rows  = std::min(m_Count, static_cast<int>(m_Rows.size()));
    const int first = std::clamp(static_cast<int>(place / m_RowStep) - SpareRows, 0, m_Count - rows);
    for (int index = first; index < first + rows; ++index)
    {
        Row& row = m_Rows[static_cast<std::size_t>(index % rows)];
        if (row.index == index)
            continue;
        row.index          = index;
        GameObject& object = *row.object.Get();
        UiRect&     rect   = UiRect::Of(object);
        rect.SetPosition(
            { rect.GetPosition().x, -(1 - rect.GetPivot().y) * rect.GetSize().y - static_cast<float>(index) * m_RowStep });
        m_Fill(object, index);
    }
}
