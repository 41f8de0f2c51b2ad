/*
 * Lets the player pick a tour and a length of 2 or 5 overs, then starts the search for an opponent
 * or opens a room for a friend. The mode, the team and the overs live in ToursData, while the
 * chosen tour is an index kept in the menu. Open stores the mode and the team before it switches
 * to this state. A change of overs runs through ChooseOvers, SelectTour and ShowTour in turn, so
 * the labels are built from values that are already stored. A press on the button checks the lock
 * and the price itself and doesn't rely on how the button looks.
 */
#include "online/tours/MultiplayerToursMenu.h"

#include "core/events/Toasts.h"
#include "core/timers/GlobalTimer.h"
#include "economy/packs/CardPacks.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/buffs/MatchBuffs.h"
#include "online/buffs/UIMultiplayerBuffSelectionPanel.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/RankedTeams.h"
#include "online/session/OnlineScreens.h"
#include "online/tours/EntryFees.h"
#include "online/tours/MultiplayerTourView.h"
#include "online/tours/OverSelectionView.h"
#include "online/tours/ToursData.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserWallet.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(MultiplayerToursMenu)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TourPanels);
    FIELD(m_Overs);
    FIELD(m_FiveOversTimerText);
    FIELD(m_Coins);
    FIELD(m_Trophies);
    FIELD(m_TourName);
    FIELD(m_StadiumName);
    FIELD(m_PrizeLabel);
    FIELD(m_WinTrophyLabel);
    FIELD(m_LoseTrophyLabel);
    FIELD(m_XpText);
    FIELD(m_PackName);
    FIELD(m_LeagueScoreObj);
    FIELD(m_LeagueScoreText);
    FIELD(m_PlayNowButton);
    FIELD(m_Buffs);
    FIELD(m_Note);
    FIELD(m_Stakes);
    METHOD(OnPlayNowButtonClicked);
    METHOD(OnUnranked);
}

namespace
{
void Refuse(std::string_view title, std::string_view reason)
{
    PopupBuilder::Reset().SetTitle(title).SetDescription(reason).SetButton("Ok").Show();
}

// Returns a copy of the name, because kind is looked up through packs, which is gone when the
// function returns. If no pack has this id, the label becomes empty.
std::string GetPackName(int id)
{
    const CardPacks  packs;
    const GachaData* kind = packs.GetKind({ .id = id });
    return kind ? kind->name : "";
}
}

void MultiplayerToursMenu::OnInitialize()
{
    // Each lambda holds its own copy of i, so a card keeps selecting its own index after the loop
    // has ended.
    for (std::size_t i = 0; i < m_TourPanels.size(); ++i)
        m_TourPanels[i].Get()->GetButton().onClick.Add(*this, [this, i] { SelectTour(static_cast<int>(i)); });
    // The first option means 2 overs and the other one 5. ChooseOvers maps them back the same way,
    // so both places must change together.
    m_Overs.Get()->onChosen.Add(*this, [this](int option) { ChooseOvers(option == 0 ? 2 : 5); });
}

void MultiplayerToursMenu::OnShow()
{
    ToursData& tours = ToursData::Instance();
    // The progress has to be read before the cards are filled, because GetIsLocked counts the
    // saved wins.
    tours.InitTours();
    const auto wallet = [](Wallet currency) { return FormatAmount(GameManager::Instance()->GetUserWallet().Get(currency)); };
    // From here on no tour is active until a press on the button has passed its checks.
    tours.EndTour();
    // The scene and the table may differ in length, so the loop stops at the shorter one. Cards
    // beyond the tours aren't filled here.
    for (std::size_t i = 0; i < std::min(m_TourPanels.size(), tours.GetTours().size()); ++i)
        m_TourPanels[i].Get()->SetData(tours.GetTours()[i], tours.GetIsLocked(static_cast<int>(i)));
    SetWords(m_Coins, wallet(Wallet::Coins));
    SetWords(m_Trophies, wallet(Wallet::Trophies));
    SetWords(m_Note, tours.isFriendsMode                               ? "Friendlies earn XP only"
                     : tours.team != RankedTeamType::RankedDefaultTeam ? GetRankedMatchTitle(tours.team)
                                                                       : "Both players pay. The winner takes it all");
    m_Buffs.Get()->CloseList();  // a friend's invitation may have led away from it
    // This must come before the overs are chosen, because the next line reads m_Window.isOpen. If
    // a friend's match was set to 5 overs and the window has closed, it falls back to 2.
    ShowWindow();
    ChooseOvers(tours.isFriendsMode && m_Window.isOpen ? tours.overs : 2);  // for a friend, it was chosen one screen before
    // The flag is cleared as it is read, so it delays a single showing. If the menu appears at
    // second 100 with the flag set, a press at 100.5 is ignored and one at 101 counts.
    m_PlaysFrom = Clock::Get().GetRealSeconds() + (std::exchange(delaysPlay, false) ? 1 : 0);
    AnalyticsEvent::Instance().MultiplayerEnter("MultiplayerToursMenu");
}

void MultiplayerToursMenu::OnClickBack()
{
    // Closing the list leaves the menu open, so this returns before the step back is reported.
    if (m_Buffs.Get()->IsMultiplayerBuffPanelActive())
        return m_Buffs.Get()->OnClosePanelClick();
    AnalyticsEvent::Instance().ReportOnlineStep(AnalyticsEvent::OnlineStep::TurnedBack, "click_back");
    AnimatableState::OnClickBack();
}

void MultiplayerToursMenu::Open(IUIStateMachine& menu, bool isForFriends, RankedTeamType team)
{
    // These values must be set before the switch, because OnShow reads them for the note, the
    // cards and the overs.
    ToursData::Instance().team          = team;
    ToursData::Instance().isFriendsMode = isForFriends;
    MatchBuffs::Instance().team         = team;
    menu.SwitchState<MultiplayerToursMenu>();
}

void MultiplayerToursMenu::OnUpdate()
{
    SetWords(m_Coins, FormatAmount(GameManager::Instance()->GetUserWallet().Get(Wallet::Coins)));  // a buff costs some
    // Updates texts with a remaining time, which the server sends.
    const std::int64_t now = TimeWork::GlobalTimer::Instance().GetTimestamp();
    // Stores the new second and compares it with the one before. Frames within the same second
    // stop here, so the window is worked out once per second and not once per frame.
    if (std::exchange(m_WindowShownAt, now) == now)
        return;
    ShowWindow();
    // The window can close while 5 overs are chosen. ChooseOvers then also moves the selection
    // back to the first tour.
    if (!m_Window.isOpen && ToursData::Instance().overs == 5)
        ChooseOvers(2);
}

// The server decides when matches of five overs are available.
void MultiplayerToursMenu::ShowWindow()
{
    constexpr Color        Plain{ 1, 1, 1, 1 }, Ends{ 1, 0.54f, 0.48f, 1 }, Starts{ 0.18f, 0.72f, 0.45f, 1 };
    constexpr std::int64_t LastSeconds = 10;

    const RemoteConfigHandler& server = RemoteConfigHandler::Instance();
    m_Window = server.IsMP5OverAVailable() ? GetWindow(server.GetMPOversTimerData().fiveOverLimitedTimeData,
                                                       TimeWork::GlobalTimer::Instance().GetTimestamp())
                                           : FiveOverWindow();
    // Option 1 is the one for 5 overs. It can be chosen only while the window is open.
    m_Overs.Get()->GetOption(1).SetIsInteractable(m_Window.isOpen);
    const std::string time = m_Window.GetWords();
    SetWords(m_FiveOversTimerText, !time.empty() ? time : m_Window.isOpen ? "AVAILABLE" : "NOT AVAILABLE");
    // In the last ten seconds the colour changes with each second: 10, 8 and 6 are coloured, 9 and
    // 7 are plain. This relies on the refresh once per second in OnUpdate.
    const bool isBlinking = !time.empty() && m_Window.seconds <= LastSeconds && m_Window.seconds % 2 == 0;
    m_FiveOversTimerText.Get()->SetColor(!isBlinking ? Plain : m_Window.isOpen ? Ends : Starts);
}

void MultiplayerToursMenu::ChooseOvers(int overs)
{
    // The overs are stored before the tour is selected, because ShowTour calculates the prize and
    // the league score from them.
    ToursData::Instance().overs = overs;
    m_Overs.Get()->SetChosen(overs == 2 ? 0 : 1);
    SelectTour(0);
}

void MultiplayerToursMenu::SelectTour(int index)
{
    m_CurrentSelectedTour = index;
    ShowTour();
}

void MultiplayerToursMenu::ShowTour()
{
    const ToursData& tours = ToursData::Instance();
    const TourData*  tour  = tours.Find(m_CurrentSelectedTour, tours.isFriendsMode);
    // Without such a tour the labels and highlights stay as they were, although SelectTour has
    // already stored the index.
    if (!tour)
        return;
    // cmp_equal compares the unsigned i with the signed index by value, so a negative index would
    // highlight no card.
    for (std::size_t i = 0; i < m_TourPanels.size(); ++i)
        m_TourPanels[i].Get()->ShowHighlight(std::cmp_equal(i, m_CurrentSelectedTour));
    SetWords(m_TourName, tour->name);
    SetWords(m_StadiumName, GameManager::Instance()->getStadiumName(static_cast<StadiumTags>(tour->stadiumIndex)));
    // With a wager of 500 and multipliers of 2 and 3, this shows 1000 for 2 overs and 1500 for 5.
    SetWords(m_PrizeLabel, FormatAmount(tour->GetPrize(tours.overs)));
    SetWords(m_WinTrophyLabel, fmt::format("+{}", tour->winReward));
    SetWords(m_LoseTrophyLabel, fmt::format("-{}", tour->lossReward));
    SetWords(m_XpText, fmt::format("+{}", tour->winXP));
    SetWords(m_PackName, GetPackName(tour->gachaId));
    const Leagues& leagues = Leagues::Instance();
    for (const Handle<GameObject>& stake : m_Stakes)
        SetShown(stake, !tours.isFriendsMode);
    SetShown(m_LeagueScoreObj, !tours.isFriendsMode && leagues.GetTakesPoints());
    SetWords(m_LeagueScoreText, fmt::format("+{}", leagues.GetLeagueScore(m_CurrentSelectedTour, tours.overs)));

    UIGenericButton& play = *m_PlayNowButton.Get();
    // The lock comes first, also among friends, since the missing wins are counted on the regular
    // tours. If 5 wins are needed and 3 are there, the button says 2.
    if (const int missing = tours.GetWinsMissing(m_CurrentSelectedTour); missing > 0)
        play.SetUIButtonType(fmt::format("WINS TO UNLOCK: {}", missing), ButtonType::GRAY);
    else if (tours.isFriendsMode)
        play.SetUIButtonType("CREATE ROOM", ButtonType::BLUE);
    else
        play.SetIconandCountButton("PLAY NOW", Wallet::Coins, FormatAmount(tour->wager), ButtonType::BLUE);
}

void MultiplayerToursMenu::OnPlayNowButtonClicked()
{
    if (Clock::Get().GetRealSeconds() < m_PlaysFrom)
        return;
    ToursData& tours = ToursData::Instance();
    if (tours.GetIsLocked(m_CurrentSelectedTour))
        return Refuse("Tour is locked", "Progress more in the available tours to unlock this one.");
    const int price = tours.GetPrice(m_CurrentSelectedTour);
    // This only asks the wallet. The wager is taken later, by Stakes::Pay.
    if (price > 0 && !GameManager::Instance()->GetUserWallet().CanPurchase(Wallet::Coins, price))
        return Refuse("Not enough coins", "Make sure you have enough currency to enter this tour");
    if (tours.isFriendsMode)
        return CreateChallenge();
    if (!CheckEntryFee(GetRankedMatchType(tours.team), "You don't have enough MP for this match."))
        return;
    // If the line is away, the search opens it, so that the player doesn't have to press the button again.
    m_Buffs.Get()->EquippeddSelectedBuff();
    // Comes after all the checks, so that a refused press leaves no tour active.
    tours.StartTour(m_CurrentSelectedTour);
    AnalyticsEvent::Instance().OnMultiplayerOverSelection(tours.overs);
    // The index of the tour travels as the rank, next to the overs and the type that belongs to
    // the team.
    OnlineScreens::OpenMatchUp(*GetStateMachine(),
                               { .type = GetRankedMatchType(tours.team), .overs = tours.overs, .rank = m_CurrentSelectedTour });
}

// The name of the room is the player's own code, which he can tell the friend.
void MultiplayerToursMenu::CreateChallenge()
{
    // Without a code the room would have no name to tell the friend, so nothing is opened.
    const Account* user = Accounts::Instance().GetUser();
    if (!user || user->code.empty())
        return Toasts::Raise("Failed to start challenge, Try again");
    if (!CheckEntryFee(Defines::MatchType::FRIENDLY, "You don't have enough MP for this match."))
        return;
    const int overs = ToursData::Instance().overs;
    AnalyticsEvent::Instance().OnMultiplayerOverSelection(overs);
    OnlineScreens::OpenMatchUp(*GetStateMachine(), { .type      = Defines::MatchType::FRIENDLY,
                                                     .overs     = overs,
                                                     .rank      = m_CurrentSelectedTour,
                                                     .room      = user->code,
                                                     .opensRoom = true });
}

// Unranked matches are played by the default team, and only the team of the tours was checked before.
void MultiplayerToursMenu::OnUnranked()
{
    // This checks the eleven. The entry fee is checked by OverSelectionView::Open, which doesn't
    // switch the screen if that fails.
    if (CheckEleven(Defines::MatchType::MULTIPLAYER))
        OverSelectionView::Open(*GetStateMachine());
}

void ReturnFromOnlineMatch(Orvel::UI::StateMachine& menu, const MatchKind& last)
{
    if (Has(last.matchType, Defines::MatchType::MULTIPLAYER))
        OnlineScreens::OpenHub(menu);
}
