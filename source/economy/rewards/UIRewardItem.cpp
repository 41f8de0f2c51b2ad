#include "economy/rewards/UIRewardItem.h"

#include "data/tables/GameDataReader.h"
#include "economy/rewards/RewardFlight.h"
#include "economy/store/Goods.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"

REFLECT(UIRewardItem)
{
    FIELD(icon);
    FIELD(value);
    FIELD(m_Note);
}

namespace
{
// Days are what such an item is counted in: it always comes once.
bool GetIsForDays(const ItemAttributes& item)
{
    return item.type == ItemType::NoAds && !item.subType_1.empty();
}
}

void UIRewardItem::Init(const ItemAttributes& item)
{
    Init(item, GetIsForDays(item) ? "days without ads" : GetItemName(item));
}

void UIRewardItem::Init(const ItemAttributes& item, const std::string& note)
{
    m_Item = item;
    if (Icon* sign = icon.Get())
        sign->SetIcon(GameDataReader::Instance().GetItemSprite(item.type, item.subType));
    if (Text* amount = value.Get())
        amount->SetText(GetIsForDays(item) ? item.subType_1 : FormatAmount(item.value));
    if (Text* label = m_Note.Get())
        label->SetText(note);
}

void UIRewardItem::Pop()
{
    if (value)
        PopWords(*value.Get());
}

void UIRewardItem::PlayAnimationEffects()
{
    const std::optional<Wallet> currency = FromText<Wallet>(m_Item.subType);
    if (m_Item.type == ItemType::Wallet && currency && icon)
        FlyToCounter(icon.Get()->GetRect(), *currency, m_Item.value);
}
