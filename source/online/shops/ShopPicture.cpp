/*
 * Shows an item in one of four parts, for models, goods, a shield or a face, and hides the other
 * three. Jerseys and bats share the model part, and m_Shown records which of them it holds. The
 * other kinds leave m_Shown alone, so going back to the same jersey after a logo needs no new
 * models.
 */
#include "online/shops/ShopPicture.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/Countries.h"
#include "economy/shop/GoodsPicture.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/PlayerPortrait.h"
#include "online/ranked/RankedCard.h"
#include "online/shops/RankedKit.h"
#include "ui/Crest.h"
#include "ui/ModelPicture.h"

#include <fmt/format.h>

REFLECT(ShopPicture)
{
    FIELD(m_Models);
    FIELD(m_Goods);
    FIELD(m_Shield);
    FIELD(m_Face);
}

// Compares addresses, so the part has to be the object of one of these four handles. Anything else
// would hide them all.
void ShopPicture::ShowOnly(const GameObject* part)
{
    for (GameObject* one : { &m_Models.Get()->GetGameObject(), &m_Goods.Get()->GetGameObject(),
                             &m_Shield.Get()->GetGameObject(), &m_Face.Get()->GetGameObject() })
        one->SetActive(one == part);
}

void ShopPicture::ShowJersey(int jersey)
{
    // exchange stores the new name and returns the old one, so test and update are one step. The
    // word in front keeps jersey 3 apart from bat 3.
    if (std::string name = fmt::format("jersey {}", jersey); std::exchange(m_Shown, name) != name)
    {
        // SetJersey may be called only while the picture is inactive. ShowOnly turns it on again
        // below.
        m_Models.Get()->GetGameObject().SetActive(false);
        SetJersey(*m_Models.Get(), jersey);
    }
    ShowOnly(&m_Models.Get()->GetGameObject());
}

void ShopPicture::ShowBat(int sticker)
{
    if (std::string name = fmt::format("bat {}", sticker); std::exchange(m_Shown, name) != name)
    {
        m_Models.Get()->GetGameObject().SetActive(false);
        // The sticker is captured by value, so the callback doesn't depend on how long this call
        // lasts.
        m_Models.Get()->SetModels("UI/Pictures/BatShot", [sticker](GameObject& studio) {
            studio.GetBelow<MeshRenderer>()->SetSharedMaterial(
                Resources::Get().Load<Material>("Materials/Player_New/" + GetRankedBat(sticker)));
        });
    }
    ShowOnly(&m_Models.Get()->GetGameObject());
}

void ShopPicture::ShowLogo(int logo)
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // Without a team, -1 stands in for the jersey's number.
    ShowTeamLogo(m_Shield, logo, team ? team->s_jer_id : -1);
    ShowOnly(&m_Shield.Get()->GetGameObject());
}

void ShopPicture::ShowGoods(const std::string& name, const ItemAttributes& item)
{
    ShowOnly(&m_Goods.Get()->GetGameObject());
    m_Goods.Get()->Show(name, item);
}

void ShopPicture::ShowPlayer(const RankedPlayerDatum& card)
{
    ShowOnly(&m_Face.Get()->GetGameObject());
    m_Face.Get()->Show(card, Countries::Instance().GetTeam(card.Nationality));
}
