#include "online/shops/RankedShopView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedCard.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(RankedShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_MC);
    FIELD(m_MP);
    METHOD(Buy);
}

namespace
{
// In the order of the screen, which shows the same prices.
struct PackOffer
{
    RankedCardType type;
    int            mc, mp;
};
constexpr PackOffer Packs[]{
    { RankedCardType::Bronze, 800, 0 },   { RankedCardType::Silver, 2500, 0 }, { RankedCardType::Gold, 6000, 0 },
    { RankedCardType::Platinum, 0, 400 }, { RankedCardType::Hero, 0, 700 },    { RankedCardType::Legends, 0, 900 },
};
}

void RankedShopView::OnShow()
{
    Fill();
}

void RankedShopView::Fill()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    SetWords(m_MC, std::to_string(model ? model->mc : 0));
    SetWords(m_MP, std::to_string(model ? model->mp : 0));
}

void RankedShopView::Buy(int place)
{
    const PackOffer& pack = Packs[place];
    PopupBuilder::Reset()
        .SetTitle("PURCHASE")
        .SetDescription(fmt::format("Do you want to continue to purchase the {} card?", ToSmallLetters(ToText(pack.type))),
                        true)
        .SetButton("YES",
                   [this, pack] {
                       if (const RankedCards cards = BuyPack(pack.type, pack.mc, pack.mp); !cards.empty())
                           return GeneratedCardsView::Open(*GetStateMachine(), cards, GetPackName(pack.type));
                       PopupBuilder::Reset()
                           .SetTitle(pack.mc > 0 ? "INSUFFICIENT MC" : "INSUFFICIENT MP")
                           .SetDescription("Your team earns more from its daily gifts, and for players that you discard.")
                           .SetButton("OK")
                           .Show();
                   })
        .SetButton("NO")
        .Show();
}

void RankedShopView::OnClickBack()
{
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
