#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <optional>
#include <vector>

class ScrollView;

// A list of any length that only creates visible rows. Put it beside a ScrollView; the first child of the content is the sample
// for rows. Rows that scroll out at one end are reused at the other:
//
//     players->Show(500, [&](GameObject& row, int index) { row.FindBelow("Name")->Get<Text>()->SetText(names[index]); });
class LongList : public Component
{
    REFLECTED(LongList);

public:
    using FillHandler = std::function<void(GameObject& row, int index)>;

    void Show(int count, FillHandler fill);  // scrolls to the first row
    void Refresh();                          // call it when the content of rows has changed
    void ShowRow(int index);                 // scrolls until it is at the top, if there are enough rows below

protected:
    void OnLateFrame() override;

private:
    struct Row
    {
        Handle<GameObject> object;
        int                index = -1;  // -1: unused
    };

    void MakeRows(int count);
    void Place();

    float m_Spacing = 0;

    int              m_Count = 0;
    FillHandler      m_Fill;
    std::vector<Row> m_Rows;
    float            m_RowStep   = 0;   // from one to the next
    float            m_LastPlace = -1;  // the content's position for which the rows are placed
};
