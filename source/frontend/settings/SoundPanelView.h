#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;

namespace Orvel::UI
{
// The settings for music, effects and commentary. Changes are heard at once.
class SoundPanelView : public Component
{
    REFLECTED(SoundPanelView);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void Apply();

    Handle<ChoiceRow> m_CommentaryPacks;  // in the order of CommentaryLanguage
};
}
