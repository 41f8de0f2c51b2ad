/*
 * Fills one tile of a level's rewards. Each public call picks a title, a back colour and whether
 * the tile stands for a pack, and Show applies them. A pack is complete after that, while the
 * other kinds still hand their number to the picture.
 */
#include "online/team/RankedLevelUpItemWidget.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/ranked/RankedCard.h"
#include "online/shops/ShopPicture.h"
#include "ui/SceneParts.h"

REFLECT(RankedLevelUpItemWidget)
{
    FIELD(m_Back);
    FIELD(m_Sign);
    FIELD(m_Picture);
    FIELD(m_TitleCardText);
}

namespace
{
constexpr Color Plain{ 0.30f, 0.52f, 0.66f, 1 };
}

void RankedLevelUpItemWidget::Show(const std::string& title, const Color& color, bool isPack)
{
    m_Back.Get()->SetColor(color);
    // Sign and picture exclude each other. Both are set on each call, so a tile that last showed a
    // pack can be used again for a logo.
    m_Sign.Get()->GetGameObject().SetActive(isPack);
    m_Picture.Get()->GetGameObject().SetActive(!isPack);
    SetWords(m_TitleCardText, title);
}

void RankedLevelUpItemWidget::ShowPack(RankedCardType pack)
{
    Show(Utf8::ToUpper(GetPackName(pack)), GetTierColor(pack), true);
}

void RankedLevelUpItemWidget::ShowJersey(int jersey)
{
    Show("JERSEY", Plain, false);
    m_Picture.Get()->ShowJersey(jersey);
}

void RankedLevelUpItemWidget::ShowLogo(int logo)
{
    Show("LOGO", Plain, false);
    m_Picture.Get()->ShowLogo(logo);
}

void RankedLevelUpItemWidget::ShowBat(int sticker)
{
    Show("BAT STICKER", Plain, false);
    m_Picture.Get()->ShowBat(sticker);
}
