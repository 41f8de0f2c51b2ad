#pragma once

#include "core/defines/RankedTypes.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>

class Icon;
class Image;
class ShopPicture;
class Text;

// One reward of a level: a pack in the colour of its tier, a jersey, a logo, or a bat sticker.
class RankedLevelUpItemWidget : public Component
{
    REFLECTED(RankedLevelUpItemWidget);

public:
    void ShowPack(RankedCardType pack);
    void ShowJersey(int jersey);
    void ShowLogo(int logo);
    void ShowBat(int sticker);

private:
    void Show(const std::string& title, const Color& color, bool isPack);

    Handle<Image>       m_Back;
    Handle<Icon>        m_Sign;
    Handle<ShopPicture> m_Picture;
    Handle<Text>        m_TitleCardText;
};
