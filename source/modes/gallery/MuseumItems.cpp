#include "modes/gallery/MuseumItems.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "modes/gallery/FPSController.h"
#include "modes/gallery/Showcase.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

REFLECT(MuseumItems)
{
    FIELD(m_Showcases);
    FIELD(m_Visitor);
}

REFLECT(LockedArea)
{
    FIELD(m_Level);
}

namespace
{
constexpr float ReachMetres = 2.2f;
}

void LockedArea::OnStart()
{
    GetGameObject().SetActive(GameManager::Instance()->GetUserProfile().playerLevel < m_Level);
}

void MuseumItems::OnStart()
{
    MuseumItemsData items;
    if (!LoadTable("Data/MuseumItems", items))
        return;
    const std::vector<std::uint8_t>& locks = GameManager::Instance()->GetUserProfile().museumUnlocks;
    for (std::size_t i = 0; i < m_Showcases.size() && i < items.size(); ++i)
        m_Showcases[i].Get()->Get<MuseumClickableShowcase>()->SetItem(items[i], i >= locks.size() || locks[i] != 0);
}

MuseumClickableShowcase* MuseumItems::GetFirstShowcaseItem() const
{
    return m_Showcases.empty() ? nullptr : m_Showcases.front().Get()->Get<MuseumClickableShowcase>();
}

MuseumClickableShowcase* MuseumItems::FindNearest() const
{
    const Vector3            visitor = m_Visitor.Get()->GetTransform().GetPosition();
    MuseumClickableShowcase* nearest = nullptr;
    float                    reach   = ReachMetres;
    for (const Handle<GameObject>& object : m_Showcases)
    {
        MuseumClickableShowcase* showcase = object.Get()->Get<MuseumClickableShowcase>();
        const float distance = glm::distance(visitor, showcase->GetObservationPoint().GetTransform().GetPosition());
        if (distance > reach || GameManager::Instance()->GetUserProfile().playerLevel < showcase->GetMuseumItem().requiredLevel)
            continue;
        nearest = showcase;
        reach   = distance;
    }
    return nearest;
}

int MuseumItems::GetPlace(const MuseumClickableShowcase& showcase) const
{
    const auto place =
        std::ranges::find(m_Showcases, &showcase.GetGameObject(), [](const Handle<GameObject>& each) { return each.Get(); });
    return static_cast<int>(place - m_Showcases.begin());
}

bool MuseumItems::GetCanBuy(const MuseumClickableShowcase& showcase) const
{
    GameManager& game = *GameManager::Instance();
    return showcase.GetIsLocked() && game.GetUserWallet().CanPurchase(Wallet::VQTCoins, showcase.GetMuseumItem().price) &&
           game.GetUserProfile().playerLevel >= showcase.GetMuseumItem().requiredLevel;
}

bool MuseumItems::BuyItem(MuseumClickableShowcase& showcase)
{
    const std::size_t place = static_cast<std::size_t>(GetPlace(showcase));
    GameManager&      game  = *GameManager::Instance();
    const MuseumItem  item  = showcase.GetMuseumItem();
    if (place >= m_Showcases.size() || !GetCanBuy(showcase))
        return false;

    const ProfileTransaction transaction;
    if (!PurchaseManager::Instance().TryPurchase(Wallet::VQTCoins, item.price, false))
        return false;
    game.GetUserProfile().museumUnlocks.at(place) = 0;
    showcase.SetItem(item, false);
    return true;
}
