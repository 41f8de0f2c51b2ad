#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <optional>
#include <vector>

class ScrollView;

// A list of any length that only has the rows which can be seen. It stands beside its ScrollView; the first child of the
// content is the sample of a row. Rows that leave at one end come back at the other:
//
//     players->Show(500, [&](GameObject& row, int index) { row.FindBelow("Name")->Get<Text>()->SetText(names[index]); });
class LongList : public Component
{
    REFLECTED(LongList);

public:
    using FillHandler = std::function<void(GameObject& row, int index)>;

    void Show(int count, FillHandler fill);  // from the first on
    void Refresh();                          // what they show has changed
    void ShowRow(int index);                 // at the top, as far as there are rows below it

protected:
    void OnLateFrame() override;

private:
    struct Row
    {
        Handle<GameObject> object;
        int                index = -1;  // none yet
    };

    void MakeRows(int count);
    void Place();

    float m_Spacing = 0;

    int              m_Count = 0;
    FillHandler      m_Fill;
    std::vector<Row> m_Rows;
    float            m_RowStep   = 0;   // from one to the next
    float            m_LastPlace = -1;  // of the content, for which the rows were placed
};
