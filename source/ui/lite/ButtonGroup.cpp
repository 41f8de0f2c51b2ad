/*
 * Turns clicks on the buttons of the direct children into one event that carries the name of the
 * clicked object. Buttons from the scene are connected in OnEnable. PopulateButtons clones the
 * sample for each entry, names the copy by the entry's id and connects it the same way, so
 * listeners receive that id.
 */
#include "ui/lite/ButtonGroup.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"

REFLECT(KeltraLite::UI::ButtonGroup)
{
    FIELD(onButtonClicked);
    FIELD(m_ButtonPrefab);
}

namespace KeltraLite::UI
{
void ButtonGroup::OnEnable()
{
    ListenToExistingButtons();
}

void ButtonGroup::ListenToExistingButtons()
{
    for (GameObject* child : GetGameObject().GetChildren())
        if (Button* button = child->Get<Button>())
        {
            // This runs on each activation and after each PopulateButtons, so the earlier listener
            // has to go first. Otherwise one click would be reported several times.
            button->onClick.RemoveAll(this);
            button->onClick.Add(*this, [this, child] { onButtonClicked.Call(std::string(child->GetName())); });
        }
}

void ButtonGroup::PopulateButtons(const std::vector<Data::ButtonData>& buttons)
{
    Button* sample = m_ButtonPrefab.Get();
    if (buttons.empty())
        return Log::Warning("This button group is passed no buttons to create.");
    if (!sample)
        return Log::Error("The template of the button group " + GetGameObject().GetName() +
                          " has no button on its root object. Give it one that has.");

    // Comes after both checks, so that a rejected call leaves the old buttons in place.
    ClearAllButtons();
    for (const Data::ButtonData& data : buttons)
    {
        GameObject& copy = sample->GetGameObject().Clone(&GetGameObject());
        copy.SetName(data.id);
        copy.SetActive(true);
        if (Text* label = copy.GetBelow<Text>(true))
            label->SetText(data.id);
        if (Icon* sign = copy.GetBelow<Icon>(true); sign && !data.icon.empty())
        {
            sign->SetIcon(data.icon);
            sign->GetGameObject().SetActive(true);
        }
    }
    ListenToExistingButtons();
}

void ButtonGroup::ClearAllButtons()
{
    const GameObject* sample = m_ButtonPrefab ? &m_ButtonPrefab.Get()->GetGameObject() : nullptr;
    // The sample is a child too and has to survive, or the next PopulateButtons would have nothing
    // to copy.
    for (GameObject* child : GetGameObject().GetChildren())
        if (child != sample)
            child->Destroy();
}
}
