/*
 * Writes the ranked team's two amounts into their texts, when the component is enabled and again
 * whenever RankedDataUpdater reports a change, and opens the shop screen by name.
 */
#include "online/shops/TeamMoneyView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/StoreEntry.h"

REFLECT(TeamMoneyView)
{
    FIELD(m_MC);
    FIELD(m_MP);
    METHOD(OpenShop);
}

void TeamMoneyView::OnCreate()
{
    RankedDataUpdater::onChanged.Add(*this, [this] { Fill(); });
}

void TeamMoneyView::Fill()
{
    // The model may be null; both amounts then show as 0.
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    SetWords(m_MC, FormatAmount(team ? team->mc : 0));
    SetWords(m_MP, FormatAmount(team ? team->mp : 0));
}

void TeamMoneyView::OpenShop()
{
    OpenScreen(*this, "McAndMpShopView");
}
