/*
 * Adds teams to the Carousel's choice: the chosen card shows its mark, and its id goes to the
 * listeners. The cards are looked up anew with FindItems on each call, so no list of them is kept
 * here. Positions in that list are what the Carousel counts with; listeners get listBoxID instead.
 */
#include "ui/widgets/UICircularList.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(UICircularListBox)
{
    FIELD(listBoxID);
    OPTIONAL_FIELD(m_OnMark);
}

REFLECT(UICircularListPositionCtrl)
{
    Base<Carousel>();
    FIELD(onCurrentSelectionChange);
}

void UICircularListBox::ShowChosen(bool isChosen)
{
    if (GameObject* mark = m_OnMark.Get())
        mark->SetActive(isChosen);
}

// A negative choice means that there is none. The result is also null if the chosen item has no
// UICircularListBox, which is why OnChosen checks it.
UICircularListBox* UICircularListPositionCtrl::GetCurrentSelectedBox() const
{
    const int chosen = GetChosen();
    return chosen >= 0 ? FindItems()[static_cast<std::size_t>(chosen)]->GetComponent<UICircularListBox>() : nullptr;
}

void UICircularListPositionCtrl::ResetAllListBoxes()
{
    for (UiRect* box : FindItems())
        box->GetGameObject().Destroy();
    JumpTo(0);
}

void UICircularListPositionCtrl::ShowChosen(int item)
{
    const std::vector<UiRect*> items = FindItems();
    for (std::size_t i = 0; i < items.size(); ++i)
        if (UICircularListBox* box = items[i]->GetComponent<UICircularListBox>())
            box->ShowChosen(static_cast<int>(i) == item);
}

void UICircularListPositionCtrl::OnChosen(int item)
{
    Carousel::OnChosen(item);
    const UICircularListBox* box = GetCurrentSelectedBox();
    if (!box)
        return;
    onCurrentSelectionChange.Call(box->listBoxID);
    LoggerUtil::Log("current Selected team " + std::to_string(box->listBoxID));
}
