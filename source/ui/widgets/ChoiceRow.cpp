#include "ui/widgets/ChoiceRow.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/SceneParts.h"

REFLECT(ChoiceRow)
{}

void ChoiceRow::OnCreate()
{
    for (int option = 0; option < GetCount(); ++option)
        GetOption(option).onChanged.Add(*this, [this, option](bool isOn) {
            if (isOn && !m_IsSetByCode)
                onChosen.Call(option);
        });
}

std::vector<Toggle*> ChoiceRow::FindOptions() const
{
    return GetGameObject().GetAllBelow<Toggle>(true);
}

int ChoiceRow::GetCount() const
{
    return static_cast<int>(FindOptions().size());
}

Toggle& ChoiceRow::GetOption(int option) const
{
    return *FindOptions().at(static_cast<std::size_t>(option));
}

int ChoiceRow::GetChosen() const
{
    const std::vector<Toggle*> options = FindOptions();
    const auto                 chosen  = std::ranges::find_if(options, &Toggle::GetIsOn);
    return chosen == options.end() ? -1 : static_cast<int>(chosen - options.begin());
}

void ChoiceRow::SetChosen(int option)
{
    m_IsSetByCode = true;
    GetOption(option).SetIsOn(true);
    m_IsSetByCode = false;
}

void ChoiceRow::Pop(int option) const
{
    if (Text* words = GetOption(option).GetGameObject().GetBelow<Text>(true))
        PopWords(*words);
}
