#include "online/team/RankedLevelUpItemWidget.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/text/Utf8.h"
#include "online/team/RankedCard.h"
#include "ui/SceneParts.h"

REFLECT(RankedLevelUpItemWidget)
{
    FIELD(m_Back);
    FIELD(m_Sign);
    FIELD(m_TitleCardText);
}

void RankedLevelUpItemWidget::ShowPack(RankedCardType pack)
{
    ShowItem("card", Utf8::ToUpper(GetPackName(pack)));
    m_Back.Get()->SetColor(GetTierColor(pack));
}

void RankedLevelUpItemWidget::ShowItem(const std::string& icon, const std::string& title)
{
    constexpr Color Plain{ 0.30f, 0.52f, 0.66f, 1 };
    m_Back.Get()->SetColor(Plain);
    m_Sign.Get()->SetIcon(icon);
    SetWords(m_TitleCardText, title);
}
