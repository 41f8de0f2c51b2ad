#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

// Stands on an input field: shows how many characters can still be typed.
class InputFieldCharacterCounter : public Component
{
    REFLECTED(InputFieldCharacterCounter);

public:
    void UpdateView(const std::string& text);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Handle<Text> m_CounterText;
};
