#include "modes/auctionhall/RetentionScreen.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionRow.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using namespace AuctionManager;

REFLECT(RetentionSlot)
{
    FIELD(m_Empty);
    FIELD(m_Filled);
    FIELD(m_Face);
    FIELD(m_CurrentPlayerNameText);
    FIELD(m_CostText);
    FIELD(m_CapText);
}

REFLECT(TeamRetentionPanel)
{
    FIELD(m_Sign);
    FIELD(m_WalletAmountText);
    FIELD(m_Players);
    FIELD(m_RTMText);
}

REFLECT(RetentionScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Panels);
    FIELD(m_Policies);
    FIELD(m_CandidateSample);
    FIELD(m_Slots);
    FIELD(m_WalletBalance);
    FIELD(m_Teams);
    METHOD(OnRulesRead);
    METHOD(OnOpponentsConfirmed);
    METHOD(OnRetain);
    METHOD(OnRetainNobody);
    METHOD(OnRemove);
    METHOD(OnListConfirmed);
    METHOD(OnFinish);
}

void RetentionSlot::Show(const PlayerInAuction* player, int price)
{
    SetShown(m_Empty, !player);
    SetShown(m_Filled, player != nullptr);
    if (!player)
        return;
    m_Face.Get()->Show(*player, player->RTM_TeamID);
    m_CurrentPlayerNameText.Get()->SetPlainText(player->Name);
    SetWords(m_CostText, GetPriceText(price));
    SetWords(m_CapText, player->GetIsOverseas() ? "OVERSEAS" : player->GetIsUncapped() ? "UNCAPPED" : "CAPPED");
}

void TeamRetentionPanel::Show(const AuctionBook& book, int team)
{
    std::string names;
    for (const int player : book.getRetainedPlayers(team))
        names += (names.empty() ? "" : "\n") + book.GetPlayer(player)->Name;

    m_Sign.Get()->Show(team);
    SetWords(m_WalletAmountText, fmt::format("Balance : ₹ {:.1f} CR", static_cast<float>(book.getWalletBalance(team)) / 100));
    m_Players.Get()->SetPlainText(names);
    SetWords(m_RTMText, fmt::format("RTM's Left : {}", book.getTeamData(team)->rtmsAvailable));
}

void RetentionScreen::OnShow()
{
    ShowPanel(Panel::Rules);
}

void RetentionScreen::ShowPanel(Panel panel)
{
    m_Panel = panel;
    for (std::size_t i = 0; i < m_Panels.size(); ++i)
        SetShown(m_Panels[i], i == static_cast<std::size_t>(panel));
    backBtn.Get()->GetGameObject().SetActive(panel != Panel::Rules && panel != Panel::Summary);
}

void RetentionScreen::OnClickBack()
{
    if (m_Panel == Panel::Rules || m_Panel == Panel::Summary)
        return GameManager::Instance()->showToastOnUiThread("GOING TO PREVIOUS SCREEN NOT ALLOWED", false);
    ShowPanel(static_cast<Panel>(static_cast<int>(m_Panel) - 1));
}

void RetentionScreen::OnRulesRead()
{
    m_Policies[static_cast<std::size_t>(AiRetentionType::LAST_SEASON)].Get()->SetIsOn(true);
    ShowPanel(Panel::Opponents);
}

void RetentionScreen::OnOpponentsConfirmed()
{
    ShowPanel(Panel::User);
}

void RetentionScreen::OnRetain()
{
    m_PlayersSetToRetain.clear();
    const AuctionBook& book = AuctionController::Instance()->GetBook();
    for (const int player : book.getActualRetaindPlayers(book.GetUserTeam()))
        addPlayerToRetentionList(player);
    ShowPanel(Panel::List);
    ShowList();
}

void RetentionScreen::OnRetainNobody()
{
    m_PlayersSetToRetain.clear();
    OnListConfirmed();
}

void RetentionScreen::addPlayerToRetentionList(int id)
{
    const AuctionBook& book  = AuctionController::Instance()->GetBook();
    const auto         count = [&](auto isCounted) {
        return std::ranges::count_if(m_PlayersSetToRetain, [&](int player) { return isCounted(*book.GetPlayer(player)); });
    };
    const PlayerInAuction& player  = *book.GetPlayer(id);
    const char*            refusal = nullptr;
    if (std::ssize(m_PlayersSetToRetain) >= MAX_RETENTIONS_AVAILABE)
        refusal = "MAXIMUM 3 PLAYERS CAN BE RETAINED.";
    else if (player.GetIsOverseas() &&
             count(std::mem_fn(&PlayerInAuction::GetIsOverseas)) >= MAX_RTM_AND_RETENTIONS_OVERSEAS_BY_TEAM)
        refusal = "MAXIMUM 2 OVERSEAS PLAYERS CAN BE RETAINED.";
    else if (player.GetIsUncapped() &&
             count(std::mem_fn(&PlayerInAuction::GetIsUncapped)) >= MAX_RTM_AND_RETENTIONS_UNCAPPED_BY_TEAM)
        refusal = "MAXIMUM 2 UNCAPPED PLAYERS CAN BE RETAINED.";

    if (refusal)
        GameManager::Instance()->showToastWithLongLength(refusal);
    else
        m_PlayersSetToRetain.push_back(id);
}

void RetentionScreen::OnRemove(int place)
{
    if (place >= std::ssize(m_PlayersSetToRetain))
        return;
    // The next player moves up, and a double tap would let him go too.
    PointerWatch::Get().OnMeaningChanged(
        *m_Slots[static_cast<std::size_t>(place)].Get()->FindBelow("RemoveButton")->Get<Button>());
    const int player = m_PlayersSetToRetain[static_cast<std::size_t>(place)];
    m_PlayersSetToRetain.erase(m_PlayersSetToRetain.begin() + place);
    ShowList(player);
}

void RetentionScreen::ShowList(std::optional<int> released)
{
    const AuctionBook&     book       = AuctionController::Instance()->GetBook();
    const std::vector<int> candidates = book.getPlayerCanRetain(book.GetUserTeam());
    std::size_t            row        = 0;
    for (AuctionRow* item : ShowAuctionRows(*m_CandidateSample.Get(), book, candidates))
    {
        const int player = candidates[row++];
        Button&   button = *item->GetComponent<Button>();
        button.SetIsInteractable(std::ranges::find(m_PlayersSetToRetain, player) == m_PlayersSetToRetain.end());
        // From a cross that is gone, the focus would return to the button that ends the choice.
        if (player == released)
            Ui::Get().focus.Reach(button);
        button.onClick.Clear();
        button.onClick.Add(*this, [this, player] {
            addPlayerToRetentionList(player);
            ShowList();
        });
    }

    const std::vector<int> prices = book.GetRetentionPrices(m_PlayersSetToRetain);
    int                    left   = book.getWalletBalance(book.GetUserTeam());
    for (std::size_t i = 0; i < m_Slots.size(); ++i)
    {
        const bool isTaken = i < prices.size();
        left -= isTaken ? prices[i] : 0;
        m_Slots[i].Get()->Get<RetentionSlot>()->Show(isTaken ? book.GetPlayer(m_PlayersSetToRetain[i]) : nullptr,
                                                     isTaken ? prices[i] : 0);
    }
    SetWords(m_WalletBalance, GetPriceText(left));
}

void RetentionScreen::confirmAiRetention()
{
    AuctionBook& book = AuctionController::Instance()->GetBook();
    const auto chosen = std::ranges::find_if(m_Policies, [](const Handle<Toggle>& policy) { return policy.Get()->GetIsOn(); });
    switch (static_cast<AiRetentionType>(chosen - m_Policies.begin()))
    {
    case AiRetentionType::LAST_SEASON: book.retainPlayersForAiBasedOnLastSeason(); break;
    case AiRetentionType::RANDOM: book.retainRandomPlayersForAI(Random::Other()); break;
    case AiRetentionType::START_FRESH: break;
    }
}

void RetentionScreen::OnListConfirmed()
{
    AuctionBook& book = AuctionController::Instance()->GetBook();
    confirmAiRetention();
    if (!m_PlayersSetToRetain.empty())
        book.retainPlayers(m_PlayersSetToRetain, book.GetUserTeam());
    ShowPanel(Panel::Summary);
    ShowSummary();
}

void RetentionScreen::ShowSummary()
{
    const AuctionBook& book  = AuctionController::Instance()->GetBook();
    std::vector<int>   teams = book.GetTeams();
    Random::Other().Shuffle(std::span(teams));
    for (std::size_t i = 0; i < m_Teams.size(); ++i)
    {
        SetShown(m_Teams[i], i < teams.size());
        if (i < teams.size())
            m_Teams[i].Get()->Get<TeamRetentionPanel>()->Show(book, teams[i]);
    }
}

// Saved only now: if the user leaves earlier, the retentions begin again.
void RetentionScreen::OnFinish()
{
    AuctionController& auction = *AuctionController::Instance();
    auction.GetBook().setAuctionState(Auction_State::Auction_Intro);
    auction.GetFloor().onChanged.Call();
    auction.StartAuction();
}
