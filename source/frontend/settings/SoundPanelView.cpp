#include "frontend/settings/SoundPanelView.h"

#include "core/sound/SoundManager.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Toggle.h"
#include "presentation/commentary/CommentaryManager.h"

REFLECT(Orvel::UI::SoundPanelView)
{
    FIELD(soundToggles);
}

namespace Orvel::UI
{
namespace
{
struct Switch
{
    SoundPanelView::ButtonName button;
    const char*                toggle;
    const char*                preference;  // 0 is on
};
constexpr Switch Switches[] = { { SoundPanelView::ButtonName::Commentary, "Commentary", "PlayCommentary" },
                                { SoundPanelView::ButtonName::Sound, "Sound_SFX", "PlaySound" },
                                { SoundPanelView::ButtonName::Music, "Sound_Music", "PlayMusic" } };
}

void SoundPanelView::OnEnable()
{
    for (const Handle<Toggle>& handle : soundToggles)
    {
        Toggle*    toggle = handle.Get();
        const auto found  = std::ranges::find_if(
             Switches, [toggle](const Switch& one) { return toggle && toggle->GetGameObject().GetName() == one.toggle; });
        if (found == std::end(Switches))
            continue;
        toggle->SetIsOn(Preferences::Get().GetInt(found->preference) == 0);
        toggle->onChanged.Add(*this, [this, button = found->button](bool isOn) { OnClickButton(button, isOn); });
    }
}

void SoundPanelView::OnDisable()
{
    for (const Handle<Toggle>& toggle : soundToggles)
        if (toggle)
            toggle.Get()->onChanged.RemoveAll(this);
}

void SoundPanelView::OnClickButton(ButtonName button, bool isOn)
{
    SoundManager& sound = SoundManager::Instance();
    switch (button)
    {
    case ButtonName::Commentary: CommentaryManager::Instance().isCommentaryButtonOn = isOn; break;
    case ButtonName::Sound: sound.isSoundButtonOn = isOn; break;
    case ButtonName::Music:
        sound.isMusicButtonOn = isOn;
        if (isOn)
            sound.PlayMainMenuSound();
        else
            sound.StopMainMenuSound();
        break;
    }
    Preferences::Get().SetInt(std::ranges::find(Switches, button, &Switch::button)->preference, isOn ? 0 : 1);
}
}
