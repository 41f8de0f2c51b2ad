/*
 * Fills the card of one ground: picture, frame, names and, if the ground is locked, how to open
 * it. UpdateUI sets everything from its arguments, so it has to be called again when the time of
 * day or the offers change.
 */
#include "setup/options/StadiumInfo.h"

#include "data/tables/PlaceTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "setup/options/Costs.h"
#include "setup/options/Grounds.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/StadiumScenes.h"

REFLECT(StadiumInfo)
{
    FIELD(m_StadiumIcon);
    FIELD(m_Frame);
    FIELD(m_StadiumName);
    FIELD(m_City);
    FIELD(m_LockUI);
    FIELD(m_LockCurrency);
    FIELD(m_LockPrice);
}

void StadiumInfo::UpdateUI(const StadiumData& ground, StadiumMode time, const GroundOffers& offers)
{
    // By StadiumCategory
    constexpr Color Frames[] = { { 0.80f, 0.52f, 0.29f, 1 }, { 0.78f, 0.83f, 0.88f, 1 }, { 1, 0.77f, 0.24f, 1 } };

    const std::string scene = GetStadiumSceneName(ground.stadiumName, MemoryTier::MemoryTier1, time);
    m_StadiumIcon.Get()->LoadSprite("UI/Grounds/" + scene);
    // The category is used directly as the index, so a new category needs its own colour here.
    m_Frame.Get()->SetColor(Frames[static_cast<int>(ground.category)]);
    SetWords(m_StadiumName, ground.stadiumDescription);
    SetWords(m_City, GetGroundCity(ground.stadiumName));

    SetShown(m_LockUI, !offers.GetIsOpen());
    // A card has room for one offer: wallet rent comes before a video, and the store is last. The
    // price below follows the same order, so icon and text belong together; a ground with both
    // rent and video shows the rent's amount.
    m_LockCurrency.Get()->SetIcon(offers.rent       ? GetCurrencyIcon(GetCurrencyOf(*offers.rent))
                                  : offers.hasVideo ? "video"
                                                    : "bag");
    SetWords(m_LockPrice, offers.rent ? FormatAmount(offers.rent->value) : offers.hasVideo ? "Video" : "Store");
}
