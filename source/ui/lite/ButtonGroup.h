#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Button;

namespace KeltraLite::Data
{
struct ButtonData
{
    std::string id;    // also its label
    std::string icon;  // a sign of content/UI/Icons.json; empty: none

    bool operator==(const ButtonData&) const = default;
};
}

namespace KeltraLite::UI
{
// A row of buttons that tells which of them was clicked, by its name: those that the scene has placed below it, and those
// that it is given.
class ButtonGroup : public Component
{
    REFLECTED(ButtonGroup);

public:
    Listeners<const std::string&> onButtonClicked;

    // In place of all that are there. An empty list leaves them as they are.
    void PopulateButtons(const std::vector<Data::ButtonData>& buttons);
    void ClearAllButtons();

protected:
    void OnEnable() override;

private:
    void ListenToExistingButtons();

    Handle<Button> m_ButtonPrefab;  // an inactive child that the others are copies of
};
}
