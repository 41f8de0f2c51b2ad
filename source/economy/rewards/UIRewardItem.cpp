#include "economy/rewards/UIRewardItem.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/rewards/RewardFlight.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/widgets/CurrencyIcons.h"

REFLECT(UIRewardItem)
{
    FIELD(icon);
    FIELD(value);
    FIELD(m_Note);
}

namespace
{
std::string FindNote(const ItemAttributes& item)
{
    if (const std::optional<Wallet> currency = FromText<Wallet>(item.subType); item.type == ItemType::Wallet && currency)
        return std::string(GetCurrencyName(*currency));
    if (item.type == ItemType::PlayerCard)
        return item.subType + (item.value == 1 ? " card" : " cards");
    if (const std::optional<KitBagItems> gear = FromText<KitBagItems>(item.subType))
        if (const KitBagItemData* data = GameDataReader::Instance().GetKitBagItem(*gear))
            return data->productName;
    return item.subType;
}
}

void UIRewardItem::Init(const ItemAttributes& item)
{
    m_Item = item;
    if (Icon* sign = icon.Get())
        sign->SetIcon(GameDataReader::Instance().GetItemSprite(item.type, item.subType));
    if (Text* amount = value.Get())
        amount->SetText(FormatAmount(item.value));
    if (Text* note = m_Note.Get())
        note->SetText(FindNote(item));
}

void UIRewardItem::PlayAnimationEffects()
{
    const std::optional<Wallet> currency = FromText<Wallet>(m_Item.subType);
    if (m_Item.type == ItemType::Wallet && currency && icon)
        FlyToCounter(icon.Get()->GetRect(), *currency, m_Item.value);
}
