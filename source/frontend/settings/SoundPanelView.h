#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Toggle;

namespace Orvel::UI
{
// The switches for what is heard. Each takes effect at once and is kept; a toggle's object has the name of its sound:
// Sound_Music, Sound_SFX or Commentary.
class SoundPanelView : public Component
{
    REFLECTED(SoundPanelView);

public:
    enum class ButtonName { Commentary, Sound, Music };
    void OnClickButton(ButtonName button, bool isOn);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Handle<Toggle>> soundToggles;
};
}
