#pragma once

#include "engine/scenes/Component.h"

// Toggles for the language of the texts and the commentary, each named as its table in content/Texts/: "en", "hi".
class LanguageTabs : public Component
{
    REFLECTED(LanguageTabs);

protected:
    void OnStart() override;
};
