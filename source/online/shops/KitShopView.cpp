/*
 * Lets the player leaf through all jerseys and logos on one preview, and buy or wear the one
 * shown. m_Jersey and m_Logo hold what is being looked at, while the team's model holds what is
 * owned and worn. The step and button methods change one or the other and then call Fill, which
 * redraws everything from both.
 */
#include "online/shops/KitShopView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedCard.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(KitShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Preview);
    FIELD(m_JerseyName);
    FIELD(m_MC);
    FIELD(m_JerseyButton);
    FIELD(m_LogoButton);
    METHOD(StepJersey);
    METHOD(StepLogo);
    METHOD(OnJerseyButton);
    METHOD(OnLogoButton);
}

namespace
{
constexpr int JerseyPriceOfASet = 1000, LogoPrice = 500;  // MC

int GetPrice(const JerseyItemData& jersey)
{
    // Set 1 is free, set 3 costs 1000 * 2 = 2000, and a set below 1 counts as free and not as
    // negative.
    return JerseyPriceOfASet * std::max(jersey.Set - 1, 0);
}

void ShowState(UIGenericButton& button, bool isWorn, bool isOwned, int price)
{
    button.ResetUI();
    // An item that costs nothing reads "SELECT" even if it isn't owned yet; BuyOrWear then adds it
    // for 0 MC.
    if (isWorn)
        button.SetUIButtonType("SELECTED", ButtonType::GRAY);
    else
        button.SetUIButtonType(isOwned || price == 0 ? "SELECT" : fmt::format("BUY FOR {} MC", price),
                               isOwned || price == 0 ? ButtonType::BLUE : ButtonType::YELLOW);
    button.GetButton()->SetIsInteractable(!isWorn);
}

// Takes the money once, and wears it.
void BuyOrWear(std::vector<int> RankedUserModel::* owned, int RankedUserModel::* worn, int id, int price)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    if (std::ranges::count(team.GetModel()->*owned, id) == 0)
    {
        // A price equal to the balance is accepted. If the money is short, the return also skips
        // the wearing below.
        if (price > team.GetModel()->mc)
            return GameManager::Instance()->showToastOnUiThread("INSUFFICIENT MC", false);
        // Payment and ownership go into one change, so the model never has one without the other.
        team.Change([=](RankedUserModel& model) {
            model.mc -= price;
            (model.*owned).push_back(id);
        });
    }
    team.Change([=](RankedUserModel& model) { model.*worn = id; });
}
}

void KitShopView::OnShow()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    const auto& jerseys = GameDataReader::Instance().jerseyData;
    const auto  worn    = std::ranges::find(jerseys, model->s_jer_id, &JerseyItemData::UID);
    // Begins with the first jersey if the worn one isn't in the table.
    m_Jersey            = worn == jerseys.end() ? 0 : static_cast<std::size_t>(worn - jerseys.begin());
    // A negative ID, which would be no valid start for StepLogo, becomes logo 0.
    m_Logo              = std::max(model->s_logo_id, 0);
    Fill();
}

void KitShopView::Fill()
{
    const RankedUserModel* model   = RankedDataUpdater::Instance().GetModel();
    const auto&            jerseys = GameDataReader::Instance().jerseyData;
    if (!model || jerseys.empty())
        return;
    const JerseyItemData& jersey = jerseys[m_Jersey];
    ShowTeamLogo(m_Preview, m_Logo, jersey.UID);
    SetWords(m_JerseyName, jersey.Name);
    SetWords(m_MC, std::to_string(model->mc));
    ShowState(*m_JerseyButton.Get(), model->s_jer_id == jersey.UID, std::ranges::count(model->i_jer, jersey.UID) > 0,
              GetPrice(jersey));
    ShowState(*m_LogoButton.Get(), model->s_logo_id == m_Logo, std::ranges::count(model->i_logos, m_Logo) > 0, LogoPrice);
}

void KitShopView::StepJersey(int step)
{
    const std::size_t count = GameDataReader::Instance().jerseyData.size();
    // A step of -1 wraps as an unsigned number, but the sum comes out right: from 0 of 4 jerseys
    // it is 0 + 4 - 1 = 3, the last one. std::max prevents a division by zero when the table is
    // empty.
    m_Jersey                = (m_Jersey + count + static_cast<std::size_t>(step)) % std::max<std::size_t>(count, 1);
    Fill();
}

void KitShopView::StepLogo(int step)
{
    // Adding the count keeps the sum from going negative, provided that a step back is no larger
    // than the count. The result also serves as the logo's ID, so the IDs must run from 0 without
    // gaps.
    m_Logo = (m_Logo + step + GetLogoCount()) % GetLogoCount();
    Fill();
}

void KitShopView::OnJerseyButton()
{
    const JerseyItemData& jersey = GameDataReader::Instance().jerseyData[m_Jersey];
    BuyOrWear(&RankedUserModel::i_jer, &RankedUserModel::s_jer_id, jersey.UID, GetPrice(jersey));
    // Needed after a refused purchase as well as a successful one, as BuyOrWear doesn't report
    // which it was.
    Fill();
}

void KitShopView::OnLogoButton()
{
    BuyOrWear(&RankedUserModel::i_logos, &RankedUserModel::s_logo_id, m_Logo, LogoPrice);
    Fill();
}

void KitShopView::OnClickBack()
{
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
