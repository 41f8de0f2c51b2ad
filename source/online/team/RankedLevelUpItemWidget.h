#pragma once

#include "core/defines/RankedTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Icon;
class Image;
class Text;

// Something that a level gives: a pack in the colour of its tier, a jersey, a logo, a bat sticker.
class RankedLevelUpItemWidget : public Component
{
    REFLECTED(RankedLevelUpItemWidget);

public:
    void ShowPack(RankedCardType pack);
    void ShowItem(const std::string& icon, const std::string& title);

private:
    Handle<Image> m_Back;
    Handle<Icon>  m_Sign;
    Handle<Text>  m_TitleCardText;
};
