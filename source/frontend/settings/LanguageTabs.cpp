#include "frontend/settings/LanguageTabs.h"

#include "core/settings/Settings.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Language.h"
#include "engine/ui/Toggle.h"

REFLECT(LanguageTabs)
{}

namespace
{
CommentaryLanguage FindCommentary(std::string_view language)
{
    return language == "hi" ? CommentaryLanguage::Hindi : CommentaryLanguage::English;
}

// The commentary changes with the texts, unless the player has chosen another language for it.
void Choose(const std::string& language)
{
    const bool isAlike = Settings::GetCommentaryLanguage() == FindCommentary(Language::Get().GetChosen());
    if (Language::Get().Choose(language) && isAlike)
        Settings::SetCommentaryLanguage(FindCommentary(language));
}
}

void LanguageTabs::OnStart()
{
    for (Toggle* toggle : GetGameObject().GetAllBelow<Toggle>(true))
    {
        const std::string& language = toggle->GetGameObject().GetName();
        toggle->SetIsOn(language == Language::Get().GetChosen());
        toggle->onChanged.Add(*this, [language](bool isOn) {
            if (isOn)
                Choose(language);
        });
    }
}
