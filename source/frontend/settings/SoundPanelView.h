#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;

namespace Orvel::UI
{
// Music, effects and commentary: makes its switches take effect at once, and chooses the commentary's language.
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
