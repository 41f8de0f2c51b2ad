#include "frontend/settings/SettingsScreen.h"

#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Toggle.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

REFLECT(SettingsScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Tabs);
    FIELD(m_Panels);
}

void SettingsScreen::OnInitialize()
{
    m_Tabs.Get()->onChosen.Add(this, &SettingsScreen::ShowPanel);
}

void SettingsScreen::OnShow()
{
    SelectTab("Sound");
}

// Saved now, so that a crash doesn't lose the changes.
void SettingsScreen::OnHide()
{
    if (!Preferences::Get().SaveNow())
        Log::Warning("The settings are not saved: the next start has the old ones.");
}

void SettingsScreen::SelectTab(std::string_view name)
{
    ChoiceRow& tabs = *m_Tabs.Get();
    for (int tab = 0; tab < tabs.GetCount(); ++tab)
        if (tabs.GetOption(tab).GetGameObject().GetName() == name)
        {
            tabs.SetChosen(tab);
            ShowPanel(tab);
        }
}

void SettingsScreen::ShowPanel(int tab)
{
    for (std::size_t i = 0; i < m_Panels.size(); ++i)
        SetShown(m_Panels[i], static_cast<int>(i) == tab);
}
