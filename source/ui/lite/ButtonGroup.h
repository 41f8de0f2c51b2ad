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
    std::string icon;  // an icon of content/UI/Icons.json; empty: none

    bool operator==(const ButtonData&) const = default;
};
}

namespace KeltraLite::UI
{
// A row of buttons that reports which one was clicked, by its name. The buttons are children in the scene file, or set by code.
class ButtonGroup : public Component
{
    REFLECTED(ButtonGroup);

public:
    Listeners<const std::string&> onButtonClicked;

    // Replaces all buttons. An empty list changes nothing.
    void PopulateButtons(const std::vector<Data::ButtonData>& buttons);
    void ClearAllButtons();

protected:
    void OnEnable() override;

private:
    void ListenToExistingButtons();

    Handle<Button> m_ButtonPrefab;  // an inactive child, which is copied for each button
};
}
