#include "online/team/PlayerManagementView.h"

#include "core/util/Dates.h"
#include "core/util/Terms.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "economy/offers/ContractOffers.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/LongList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "online/ranked/PlayerManagementPopup.h"
#include "online/ranked/RankedEleven.h"
#include "online/team/DiscardPlayerManagement.h"
#include "online/team/InjuredPlayersView.h"
#include "online/team/RentPlayerView.h"
#include "online/team/SquadCard.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/TapAndHoldButton.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Defines::PlayerCategory;
using Orvel::UI::PopupBuilder;

REFLECT(PlayerManagementView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_AutoSelect);
    FIELD(m_ElevenCards);
    FIELD(m_Duplicates);
    FIELD(m_RoleFilter);
    FIELD(m_List);
    FIELD(m_TierCounts);
    FIELD(m_Points);
    FIELD(m_Summary);
    FIELD(m_Composition);
    FIELD(m_Total);
    FIELD(m_RenewElevenButton);
    FIELD(m_Actions);
    FIELD(m_SelectedName);
    FIELD(m_CaptainButton);
    FIELD(m_VideoButton);
    FIELD(m_FullButton);
    FIELD(m_RulesPanel);
    FIELD(m_RulesText);
    METHOD(OnClickAppointCaptainBtn);
    METHOD(OnDiscardPlayerButtonCLicked);
    METHOD(OnAutoSelectPlayers);
    METHOD(OpenRules);
    METHOD(CloseRules);
    METHOD(OpenDuplicates);
    METHOD(OpenHiring);
    METHOD(SortPlayersBasedOnBatting);
    METHOD(SortPlayersBasedOnBowling);
    METHOD(OnClickRenewContractsOfAllPlayingXI);
    METHOD(OnRenewOneContractOnADWatchForSinglePlayerClick);
    METHOD(OnRenewAllContractSinglePlayerClick);
}

namespace
{
constexpr int         MostPoints  = 100;
constexpr std::size_t CardsInARow = 8;

// By PlayerManagementView::Sweep
constexpr std::array SweepColors{ Color{ 0.18f, 0.72f, 0.45f, 0.8f }, Color{ 0.85f, 0.22f, 0.20f, 0.8f },
                                  Color{ 0.96f, 0.72f, 0.20f, 0.8f } };

struct TeamKind
{
    const char* header;
    const char* rules;
};
// By RankedTeamType
constexpr std::array<TeamKind, RankedTeamTypes> Kinds{ {
    { "TEAM MANAGEMENT",
      " BUILD YOUR TEAM :\n"
      "\n"
      " The team composition should follow the following guideline\n"
      "   • Minimum 3 Batsmen\n"
      "   • Minimum 3 Bowlers\n"
      "   • Min 1 All rounder\n"
      "   • Minimum 1 Wicket-Keeper\n"
      "\n"
      " CONTRACTS :\n"
      "\n"
      "   • The contract number represents the number of maximum matches user can use the player for.\n"
      "   • After expiry of the contract of a player, renew it with currency or replace him with another player.\n"
      "   • A player who rests during a match gets a contract back.\n"
      "\n"
      " EARNING NEW PLAYERS :\n"
      "\n"
      "   • Get new players by opening Gacha packs.\n\n\n" },
    { "MANAGE DREAM TEAM",
      "DREAM TEAM CHALLENGE\n"
      "\n"
      "• THE DREAM TEAM YOU BUILD HAS TO HAVE 11 PLAYERS, AND HAS TO BE WITHIN THE 100 CREDIT CAP (POINTS).\n"
      "\n"
      "• YOUR TEAM CAN HAVE DIFFERENT COMBINATIONS OF PLAYERS, BUT MUST QUALIFY THE FOLLOWING TEAM SELECTION CRITERIA:\n"
      "\n"
      "WICKET KEEPER: 1\n"
      "ALL-ROUNDERS + BOWLERS: 5\n"
      "\n"
      "• ONCE YOU HAVE SELECTED YOUR 11 PLAYERS, YOU WILL HAVE TO ASSIGN A CAPTAIN." },
    { "MANAGE PREMIER LEAGUE TEAM",
      "PREMIER LEAGUE\n"
      "\n"
      "• THE PREMIER LEAGUE TEAM YOU BUILD HAS TO BE WITHIN THE 100 CREDIT CAP (POINTS).\n"
      "\n"
      "• THE PREMIER LEAGUE TEAM YOU BUILD SHOULD HAVE 7 NATIONAL PLAYERS AND 4 OVERSEAS PLAYERS. NATIONAL AND OVERSEAS "
      "PLAYERS WILL DEPEND ON THE COUNTRY FOR WHICH THE PREMIER LEAGUE YOU ARE PLAYING.\n"
      "\n"
      "• YOUR TEAM CAN HAVE DIFFERENT COMBINATIONS OF PLAYERS, BUT MUST QUALIFY THE FOLLOWING TEAM SELECTION CRITERIA:\n"
      "\n"
      "WICKET KEEPER: 1\n"
      "ALL-ROUNDERS + BOWLERS: 5\n"
      "\n"
      "• ONCE YOU HAVE SELECTED YOUR 11 PLAYERS, YOU WILL HAVE TO ASSIGN A CAPTAIN." },
    { "MANAGE PRO TEAM",
      "PRO SERIES\n"
      "\n"
      "• THE PRO TEAM YOU BUILD HAS TO BE WITHIN THE 100 CREDIT CAP (POINTS).\n"
      "\n"
      "• THE PRO TEAM YOU BUILD SHOULD HAVE 4 PRO PLAYERS*.\n"
      "\n"
      "• YOUR TEAM CAN HAVE DIFFERENT COMBINATIONS OF PLAYERS, BUT MUST QUALIFY THE FOLLOWING TEAM SELECTION CRITERIA:\n"
      "\n"
      "WICKET KEEPER: 1\n"
      "ALL-ROUNDERS + BOWLERS: 5\n"
      "\n"
      "• ONCE YOU HAVE SELECTED YOUR 11 PLAYERS, YOU WILL HAVE TO ASSIGN A CAPTAIN.\n"
      "\n"
      "*PRO PLAYERS WILL BE INTRODUCED EVERY SEASON AND WILL BE DECIDED ON THE BASIS OF FORM AND POPULARITY." },
} };

void Tell(const std::string& words)
{
    GameManager::Instance()->showToastOnUiThread(words, false);
}

int CountTier(const RankedCards& cards, RankedCardType tier)
{
    return static_cast<int>(std::ranges::count(cards, tier, &RankedPlayerDatum::CardType));
}

void SortByBatting(RankedCards::iterator begin, RankedCards::iterator end)
{
    std::stable_sort(begin, end, [](const RankedPlayerDatum* a, const RankedPlayerDatum* b) {
        return a->GetBattingScore() > b->GetBattingScore();
    });
}

void SortByBowling(RankedCards::iterator begin, RankedCards::iterator end)
{
    std::stable_sort(begin, end,
                     [](const RankedPlayerDatum* a, const RankedPlayerDatum* b) { return a->BowlingSkill > b->BowlingSkill; });
}

// Until when a player is injured, in Unix seconds. 0: he isn't.
std::int64_t FindInjury(int uid)
{
    const auto& injured = RankedDataUpdater::Instance().GetModel()->players_injured;
    const auto  found   = std::ranges::find(injured, uid, &RankedAbsence::id);
    return found == injured.end() || found->dt <= Utility::GetTimestampNow() ? 0 : found->dt;
}
}

void PlayerManagementView::Open(IUIStateMachine& menu, RankedTeamType type)
{
    menu.SwitchState<PlayerManagementView>([type](PlayerManagementView& view) { view.m_Type = type; });
}

void PlayerManagementView::OnInitialize()
{
    ContractOffers::OnSingleRefillOfPlayingXIClickAction.AddOnce(
        this, &PlayerManagementView::OnClickRefillSingleContractsForAllPlayingXI);
    ContractOffers::OnFullRefillOfPlayingXIClickAction.AddOnce(
        this, &PlayerManagementView::OnClickRefillFullContractsForAllPlayingXI);
    // The popup with the contracts offers gems, and closes for the payment.
    PurchaseManager::onPurchased.Add(*this, [this](const StoreBundle&) {
        if (m_IsRenewing && GetIsActiveAndEnabled())
            OnClickRenewContractsOfAllPlayingXI();
    });
    m_RoleFilter.Get()->onChanged.Add(*this, [this](int choice) {
        m_Filter = static_cast<InventoryFilterMode>(choice);
        m_Order  = Order::AsTheyCame;
        FillList(true);
    });
    for (std::size_t i = 0; i < m_ElevenCards.size(); ++i)
        m_ElevenCards[i].Get()->GetButton().onClick.Add(*this, [this, i] { Select(static_cast<int>(i)); });
}

void PlayerManagementView::OnDispose()
{
    ContractOffers::OnSingleRefillOfPlayingXIClickAction.RemoveAll(this);
    ContractOffers::OnFullRefillOfPlayingXIClickAction.RemoveAll(this);
    RankedDataUpdater::onChanged.RemoveAll(this);
}

void PlayerManagementView::OnShow()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    GameManager::Instance()->dontShowMPReconnectionUI = true;

    if (!GetHasSelectedSquad(m_Type))
        RankedDataUpdater::Instance().GetOrCreateCaptain(m_Type);  // for the suggested eleven
    m_Eleven    = GetSquadToManage(m_Type);
    m_Filter    = InventoryFilterMode::All;
    m_Order     = Order::AsTheyCame;
    m_Selected  = -1;
    m_IsLeaving = false;
    m_RoleFilter.Get()->SetChosen(0);
    const TeamKind& kind = Kinds[static_cast<std::size_t>(m_Type)];
    SetWords(m_HeaderText, kind.header);
    SetWords(m_RulesText, kind.rules);
    m_AutoSelect.Get()->SetIsInteractable(true);
    m_AutoSelect.Get()->GetGameObject().SetActive(m_Type == RankedTeamType::RankedDefaultTeam);
    SetShown(m_RulesPanel, false);

    AnalyticsEvent::Instance().OnPlayerManagementView(
        static_cast<int>(model->i_players.size()), CountRole(m_Eleven, PlayerCategory::kBatsman),
        CountRole(m_Eleven, PlayerCategory::kBowler), CountRole(m_Eleven, PlayerCategory::kAllRounder),
        CountRole(m_Eleven, PlayerCategory::kWK));

    onEvent.Call(Event::Shown);
    FillList(true);
    const std::string counter = fmt::format("RuleShownCounter_{}", static_cast<int>(m_Type));
    if (CachedData::Get<int>(counter) == 0)
    {
        CachedData::Set(counter, 1);
        OpenRules();
    }
    Fill();
    ShowNewPlayers();
    // The eleven is chosen now. From here on every change of the team updates the screen.
    RankedDataUpdater::onChanged.AddOnce(this, &PlayerManagementView::Fill);
}

void PlayerManagementView::OnHide()
{
    if (RankedDataUpdater::Instance().GetModel() && !GuidedTour::isFTUEPlaying())
        SaveSelectedSquad(m_Type, m_Eleven);
    m_IsRenewing = false;
    RankedDataUpdater::onChanged.RemoveAll(this);
    onEvent.Call(Event::Hidden);
    GameManager::Instance()->dontShowMPReconnectionUI = false;
}

void PlayerManagementView::OnClickBack()
{
    if (m_RulesPanel.Get()->GetIsActive())
        return CloseRules();
    if (std::ranges::any_of(m_List.Get()->GetGameObject().GetAllBelow<TapAndHoldButton>(), &TapAndHoldButton::GetIsFilling))
        return;  // the eleven is about to change
    onEvent.Call(Event::WentBack);
    if (RankedDataUpdater::Instance().GetModel())
        if (const std::string missing = CheckForRankedSquadCompositionRule(m_Eleven, GetCaptain()); !missing.empty())
            Tell(missing);
    AnimatableState::OnClickBack();
}

// The eleven

const RankedPlayerDatum* PlayerManagementView::GetSelected() const
{
    return m_Selected >= 0 && m_Selected < std::ssize(m_Eleven) ? m_Eleven[static_cast<std::size_t>(m_Selected)] : nullptr;
}

int PlayerManagementView::GetCaptain() const
{
    return RankedDataUpdater::Instance().GetModel()->captains[static_cast<std::size_t>(m_Type)];
}

bool PlayerManagementView::GetIsCaptain(std::size_t place) const
{
    return place < m_Eleven.size() && m_Eleven[place]->ID == GetCaptain();
}

void PlayerManagementView::ResetSelection()
{
    m_Selected = -1;
    Fill();
}

void PlayerManagementView::ChooseAnew()
{
    m_Eleven.clear();
    OpenRules();
}

void PlayerManagementView::SetCaptain(int uid)
{
    RankedDataUpdater::Instance().Change(
        [this, uid](RankedUserModel& model) { model.captains[static_cast<std::size_t>(m_Type)] = uid; });
}

void PlayerManagementView::ShowPlayer(const RankedPlayerDatum& card)
{
    if (const std::int64_t until = FindInjury(card.ID))
        return InjuredPlayersView::Open(card, until - Utility::GetTimestampNow());
    m_IsRenewing = false;  // gems that are bought now are for this player
    onEvent.Call(Event::PlayerOpened);
    PlayerManagementPopup::Open(card, WhileAlive(*this, [this] {
                                    Fill();
                                    onEvent.Call(Event::PlayerClosed);
                                }));
}

void PlayerManagementView::PlayerClickHandler(const RankedPlayerDatum& card)
{
    if (GetIsInEleven(card))
        RemovePlayer(card);
    else if (const std::int64_t until = FindInjury(card.ID))
        return InjuredPlayersView::Open(card, until - Utility::GetTimestampNow());
    else
        AddPlayer(card);
    m_Selected = -1;
    OnElevenChanged();
}

// Saved at once, because a match may begin from here: a friend's invitation checks the saved eleven.
void PlayerManagementView::OnElevenChanged()
{
    if (!GuidedTour::isFTUEPlaying())
        SaveSelectedSquad(m_Type, m_Eleven);
    Fill();
}

void PlayerManagementView::AddPlayer(const RankedPlayerDatum& card)
{
    if (const RankedPlayerDatum* old = GetSelected())
    {
        if (old->ID == GetCaptain())
            SetCaptain(card.ID);  // the eleven always needs a captain
        m_Eleven[static_cast<std::size_t>(m_Selected)] = &card;
        ShowSweep(static_cast<std::size_t>(m_Selected), Sweep::Added);  // no notice: the player looks at this place
    }
    else if (m_Eleven.size() >= PlayersInTeam)
        return Tell("Squad full");
    else
    {
        if (m_Eleven.empty())
            SetCaptain(card.ID);
        m_Eleven.push_back(&card);
        m_RoleFilter.Get()->SetChosen(0);  // the next player has another role
        ShowSweep(m_Eleven.size() - 1, Sweep::Added);
        if (!GuidedTour::isFTUEPlaying())
            Tell(WithName("{} added to the squad", card.Name));
    }
    onEvent.Call(Event::PlayerAdded);
}

void PlayerManagementView::RemovePlayer(const RankedPlayerDatum& card)
{
    const auto place = std::ranges::find(m_Eleven, &card);
    ShowSweep(static_cast<std::size_t>(place - m_Eleven.begin()), Sweep::Removed);
    m_Eleven.erase(place);
    if (card.ID == GetCaptain())  // of this team: he may lead another one too
        SetCaptain(-1);
    if (!GuidedTour::isFTUEPlaying())
        Tell(WithName("{} removed from squad", card.Name));
    onEvent.Call(Event::PlayerRemoved);
}

void PlayerManagementView::Select(int place)
{
    if (m_IsLeaving)  // the cards are about to move up
        return;
    m_Selected = m_Selected == place || place >= std::ssize(m_Eleven) ? -1 : place;
    if (GetSelected())
        onEvent.Call(Event::PlayerSelected);
    Fill();
}

void PlayerManagementView::OnClickAppointCaptainBtn()
{
    const RankedPlayerDatum* player = GetSelected();
    if (!player)
        return Tell("PLEASE SELECT A PLAYER FROM PLAYING XI COMPOSITION TO APPOINT AS A CAPTAIN.");
    SetCaptain(player->ID);
    ShowSweep(static_cast<std::size_t>(std::exchange(m_Selected, -1)), Sweep::Appointed);
    onEvent.Call(Event::CaptainAppointed);
    Fill();
}

void PlayerManagementView::OnDiscardPlayerButtonCLicked()
{
    if (const RankedPlayerDatum* player = GetSelected())
        PlayerClickHandler(*player);
}

void PlayerManagementView::OnAutoSelectPlayers()
{
    if (GuidedTour::isFTUEPlaying())
        return OnClickAutoUpdatePlayers();
    PopupBuilder::Reset()
        .SetTitle("AUTO SELECT")
        .SetDescription("ARE YOU SURE, YOU WANT TO FILL THE REMAINING PLAYERS USING AUTO SELECT?")
        .SetButton("Yes", WhileAlive(*this, [this] { OnClickAutoUpdatePlayers(); }))
        .SetButton("No")
        .Show();
}

void PlayerManagementView::OnClickAutoUpdatePlayers()
{
    // Players without contracts can't play until they are renewed. So they are only chosen if needed, such as the only keeper.
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    RankedCards              ready, others;
    for (const RankedPlayerDatum* card : team.GetInventory())
        (team.GetModel()->Find(card->ID)->contracts > 0 ? ready : others).push_back(card);
    const RankedCards& leaders = ready.empty() ? others : ready;
    const auto         captain = std::ranges::min_element(leaders, {}, &RankedPlayerDatum::CaptainPriority);
    SetCaptain(captain == leaders.end() ? -1 : (*captain)->ID);
    m_Eleven   = GetBestEleven(ready, captain == leaders.end() ? nullptr : *captain, others);
    m_Selected = -1;
    m_RoleFilter.Get()->SetChosen(0);
    OnElevenChanged();
    onEvent.Call(Event::AutoSelected);
}

void PlayerManagementView::ShowSweep(std::size_t place, Sweep kind)
{
    constexpr float Seconds = 0.75f;

    m_IsLeaving  = kind == Sweep::Removed;
    Image& sweep = *m_ElevenCards[place].Get()->GetGameObject().FindPath("Sweep")->Get<Image>();
    sweep.SetColor(SweepColors[static_cast<std::size_t>(kind)]);
    sweep.GetGameObject().SetActive(true);
    // A guide may already point at it, and keys would go elsewhere.
    m_AutoSelect.Get()->SetIsInteractable(kind == Sweep::Appointed || GuidedTour::isFTUEPlaying());
    const auto end = [this, &sweep] {
        sweep.GetGameObject().SetActive(false);
        m_AutoSelect.Get()->SetIsInteractable(true);
        if (std::exchange(m_IsLeaving, false))
            FillEleven();
    };
    Tweens::Get().StopGroup(&sweep);
    Tweens::Get().Start([] { return 0.0f; }, 1.0f, Seconds, [&sweep](float part) { sweep.SetFillAmount(part); },
                        { .target = &sweep, .group = &sweep, .onEnd = end });
}

// Display

void PlayerManagementView::Fill()
{
    FillEleven();
    FillList(false);
    FillFoot();
}

void PlayerManagementView::FillEleven()
{
    if (m_IsLeaving)
        return;
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    for (std::size_t i = 0; i < m_ElevenCards.size(); ++i)
    {
        RankedCard& view = *m_ElevenCards[i].Get();
        if (i >= m_Eleven.size())
            view.ShowEmpty();
        else
            view.Show(*m_Eleven[i], { .contracts = model.Find(m_Eleven[i]->ID)->contracts,
                                      .isCaptain = GetIsCaptain(i),
                                      .isChosen  = static_cast<int>(i) == m_Selected });
    }
}

// For the national and the pro team, suitable cards come first.
RankedCards PlayerManagementView::FindShown() const
{
    RankedCards cards = RankedDataUpdater::Instance().GetInventory();
    auto        rest  = cards.begin();
    if (m_Type == RankedTeamType::RankedProTeam)
        rest = std::stable_partition(cards.begin(), cards.end(),
                                     [](const RankedPlayerDatum* card) { return card->CardType == RankedCardType::Pro; });
    else if (m_Type == RankedTeamType::RankedPremierLeagueTeam)
        rest = std::stable_partition(cards.begin(), cards.end(), [](const RankedPlayerDatum* card) {
            return card->Nationality == GetRankedPremierLeagueNationalityCode();
        });
    const bool isGrouped = rest != cards.begin();
    SortByBatting(cards.begin(), rest);

    constexpr std::array Roles{ PlayerCategory::kNone, PlayerCategory::kAllRounder, PlayerCategory::kBatsman,
                                PlayerCategory::kBowler, PlayerCategory::kWK };
    if (m_Filter != InventoryFilterMode::All)
    {
        const PlayerCategory role = Roles[static_cast<std::size_t>(m_Filter)];
        std::erase_if(cards, [role](const RankedPlayerDatum* card) { return card->PlayerCategory != role; });
        if (!isGrouped)
            (role == PlayerCategory::kBowler ? SortByBowling : SortByBatting)(cards.begin(), cards.end());
    }
    if (m_Order != Order::AsTheyCame)  // within the chosen role: the filter above the list stays true
        (m_Order == Order::Bowling ? SortByBowling : SortByBatting)(cards.begin(), cards.end());
    return cards;
}

void PlayerManagementView::FillList(bool isNew)
{
    m_Shown           = FindShown();
    const auto inARow = static_cast<int>(CardsInARow);
    if (isNew)
        m_List.Get()->Show((static_cast<int>(m_Shown.size()) + inARow - 1) / inARow,
                           [this](GameObject& row, int index) { FillRow(row, index); });
    else
        m_List.Get()->Refresh();
}

void PlayerManagementView::FillRow(GameObject& row, int index)
{
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    for (std::size_t i = 0; i < CardsInARow; ++i)
    {
        GameObject&       view  = *row.GetChild(i);
        const std::size_t place = static_cast<std::size_t>(index) * CardsInARow + i;
        view.SetActive(place < m_Shown.size());
        if (place >= m_Shown.size())
            continue;
        const RankedPlayerDatum& card = *m_Shown[place];
        view.SetName(fmt::format("Card{}", place + 1));
        view.Get<SquadCard>()->Show(card, { .contracts  = model.Find(card.ID)->contracts,
                                            .isCaptain  = card.ID == GetCaptain(),
                                            .isInEleven = GetIsInEleven(card),
                                            .isChosen   = GetIsInEleven(card) });
    }
}

void PlayerManagementView::FillFoot()
{
    const RankedCards owned = RankedDataUpdater::Instance().GetInventory();
    const auto        count = [&owned](PlayerCategory role) { return CountRole(owned, role); };
    m_RoleFilter.Get()->SetOptions({ fmt::format("ALL [{}]", owned.size()),
                                     fmt::format("ALL-ROUNDERS [{}]", count(PlayerCategory::kAllRounder)),
                                     fmt::format("BATTER [{}]", count(PlayerCategory::kBatsman)),
                                     fmt::format("BOWLERS [{}]", count(PlayerCategory::kBowler)),
                                     fmt::format("WICKET-KEEPERS [{}]", count(PlayerCategory::kWK)) });
    constexpr std::array Tiers{ RankedCardType::Legends, RankedCardType::Gold, RankedCardType::Silver, RankedCardType::Bronze };
    for (std::size_t i = 0; i < m_TierCounts.size(); ++i)
        SetWords(m_TierCounts[i], std::to_string(CountTier(owned, Tiers[i])));

    const float points = GetTeamPoints(m_Eleven);
    m_Points.Get()->SetPlainText(m_Type == RankedTeamType::RankedDefaultTeam ? fmt::format("{:.0f}", points)
                                                                             : fmt::format("{:.4g}/{}", points, MostPoints));
    SetWords(m_Composition,
             fmt::format("Batters {}   All-rounders {}   Keepers {}   Bowlers {}",
                         CountRole(m_Eleven, PlayerCategory::kBatsman), CountRole(m_Eleven, PlayerCategory::kAllRounder),
                         CountRole(m_Eleven, PlayerCategory::kWK), CountRole(m_Eleven, PlayerCategory::kBowler)));
    SetWords(m_Total, fmt::format("{}/{}", m_Eleven.size(), PlayersInTeam));
    const RankedPlayerDatum* selected = GetSelected();
    SetShown(m_Summary, !selected);
    SetShown(m_Actions, selected != nullptr);
    if (selected)
    {
        m_SelectedName.Get()->SetPlainText(selected->Name);
        // The captain of another team may lead this one, too.
        m_CaptainButton.Get()->SetIsInteractable(selected->ID != GetCaptain());
    }
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    SetShown(m_Duplicates, std::ranges::any_of(model.i_players, [](const RankedPlayerID& card) { return card.count > 1; }));
    FillContracts();
}

void PlayerManagementView::SortBy(Order order)
{
    m_Order = m_Order == order ? Order::AsTheyCame : order;
    FillList(true);
}

// Scrolls to the new players, who are at the end of the list.
void PlayerManagementView::ShowNewPlayers()
{
    const RankedUserModel& model = *RankedDataUpdater::Instance().GetModel();
    if (model.newPlayers.empty() || GuidedTour::isFTUEPlaying())
        return;
    const bool areAll = model.newPlayers.size() == model.i_players.size();
    RankedDataUpdater::Instance().Change([](RankedUserModel& model) { model.newPlayers.clear(); });
    if (!areAll)
        StartRoutine(ScrollToTheEnd());
}

Routine PlayerManagementView::ScrollToTheEnd()
{
    constexpr float SecondsToLook = 0.5f, ScrollSeconds = 0.5f;

    co_await RealSeconds(SecondsToLook);
    ScrollView& list = *m_List.Get()->GetComponent<ScrollView>();
    Tweens::Get().Start([&list] { return list.GetPosition().y; }, 1.0f, ScrollSeconds,
                        [&list](float place) { list.SetPosition({ 0, place }); }, { .target = &list });
}

void PlayerManagementView::OpenRules()
{
    SetShown(m_RulesPanel, true);
    m_RulesPanel.Get()->GetBelow<ScrollView>()->SetPosition({ 0, 0 });
}

void PlayerManagementView::CloseRules()
{
    SetShown(m_RulesPanel, false);
    Ui::Get().focus.Begin();  // the first time, the rules open before the screen has a focus to go back to
    onEvent.Call(Event::RulesClosed);
    FillContracts();  // the guide to the renewal has waited
}

void PlayerManagementView::OpenDuplicates()
{
    DiscardPlayerManagement::OpenForDuplicates(*GetStateMachine(), "PlayerManagementView");
}

void PlayerManagementView::OpenHiring()
{
    GetStateMachine()->SwitchState<RentPlayerView>();
}
