#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;
class UiRect;

// Places the zones for early and late shots around the zone for perfect ones.
class BattingZoneTool : public Component
{
    REFLECTED(BattingZoneTool);

protected:
    void OnFrame() override;

private:
    void SetWidth(float width);
    void SetHeight(float height);

    Handle<UiRect> m_Full, m_Perfect, m_Above, m_Below, m_Early, m_Late;
    Handle<Text>   m_SizeText;
};
