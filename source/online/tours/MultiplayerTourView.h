#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;
class GameObject;
class Image;
class Text;
struct TourData;

// The card of a tour: its ground, its price, and whether it is unlocked. How many people play there isn't known, so no number is
// shown.
class MultiplayerTourView : public Component
{
    REFLECTED(MultiplayerTourView);

public:
    void SetData(const TourData& tour, bool isLocked);
    void ShowHighlight(bool isSelected);

    Button& GetButton() const { return *m_Button.Get(); }

private:
    Handle<Button>     m_Button;
    Handle<Image>      m_StadiumImage;
    Handle<Text>       m_NameLabel;
    Handle<GameObject> m_EntryFeePanel;
    Handle<Text>       m_PriceLabel;
    Handle<GameObject> m_XpPanel;
    Handle<Text>       m_XpText;
    Handle<GameObject> m_Lock;
    Handle<GameObject> m_Highlight;
};
