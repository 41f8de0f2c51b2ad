#include "frontend/settings/LanguageTabs.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Language.h"
#include "engine/ui/Toggle.h"

REFLECT(LanguageTabs)
{}

void LanguageTabs::OnStart()
{
    for (Toggle* toggle : GetGameObject().GetAllBelow<Toggle>(true))
    {
        const std::string& language = toggle->GetGameObject().GetName();
        toggle->SetIsOn(language == Language::Get().GetChosen());
        toggle->onChanged.Add(*this, [language](bool isOn) {
            if (isOn)
                Language::Get().Choose(language);
        });
    }
}
