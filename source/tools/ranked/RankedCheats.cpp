/*
 * Lets testers change the ranked team, the league and the connection from buttons. Changes to the
 * team go through RankedDataUpdater, mostly as a function handed to Change, and the panel reports
 * how they went. The contract cheats share ChangeContracts and differ only in what they do to a
 * card. OnStart fills the lists of results and leagues with enum names, and SubmitScore and
 * SetLeague turn the chosen name back into its value.
 */
#include "tools/ranked/RankedCheats.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "online/leagues/Leagues.h"
#include "online/ranked/RankedEleven.h"
#include "online/ranked/RankedLevels.h"
#include "online/session/MLManager.h"
#include "online/team/HubGuide.h"
#include "online/team/PlayerManagementView.h"
#include "online/team/RankBadgePanel.h"
#include "tools/menu/ReportPanel.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

#include <set>

REFLECT(RankedCheats)
{
    FIELD(m_Amount);
    FIELD(m_Result);
    FIELD(m_Tour);
    FIELD(m_Overs);
    FIELD(m_League);
    METHOD(LoadAllPlayers);
    METHOD(CheatResetAllContracts);
    METHOD(CheatResetContractsForPlayingXI);
    METHOD(CheatIncrementAllContracts);
    METHOD(CheatReduceContractsofPlayersRandomly);
    METHOD(AddExperience);
    METHOD(RemoveExperience);
    METHOD(AddMPs);
    METHOD(RemoveMPs);
    METHOD(SubmitScore);
    METHOD(SetLeague);
    METHOD(Reconnect);
}

namespace
{
// Offers the names of all values of E. The value of chosen serves as an index into them, so the
// values of E must count up from 0 without gaps.
template <class E>
void ListNames(const Handle<DropDown>& choice, E chosen)
{
    std::vector<std::string> names;
    for (const EnumValue& value : Type::Of<E>().GetEnumValues())
        names.push_back(value.name);
    choice.Get()->SetOptions(std::move(names));
    choice.Get()->SetChosen(static_cast<int>(chosen));
}

// Needs a list in which an entry is chosen, because the choice is used directly as an index.
const std::string& GetChosenWords(const Handle<DropDown>& choice)
{
    return choice.Get()->GetOptions()[static_cast<std::size_t>(choice.Get()->GetChosen())];
}

void LogChoices(const Handle<DropDown>& choice, const char* name)
{
    DropDown& list = *choice.Get();
    // The handler runs after this function has returned, so it holds its own copy of the handle.
    // Of name it holds only the pointer, which must stay valid as long as the handler; the callers
    // pass literals.
    list.onChanged.Add(
        list, [choice, name](int) { Log::Info(fmt::format("MultiplayerMainMenuView {} {}", name, GetChosenWords(choice))); });
}

// Calls change for each owned card and adds up the contracts afterwards, so the report gives the
// new total. Cards that change leaves alone are in the total too.
template <class Change>
void ChangeContracts(Change change)
{
    int        contracts = 0;
    const bool hasTeam   = RankedDataUpdater::Instance().Change([&](RankedUserModel& team) {
        for (RankedPlayerID& card : team.i_players)
        {
            change(card);
            contracts += card.contracts;
        }
    });
    ReportPanel::Write(hasTeam ? fmt::format("The team's cards have {} contracts now.", contracts)
                               : "There is no ranked team yet.");
}
}

void RankedCheats::OnStart()
{
    // Only these two lists are filled here; tours and overs keep the options they already have.
    ListNames(m_Result, MatchResult::Won);
    ListNames(m_League, MPPlayerRank::Gully);
    LogChoices(m_Result, "matchResultDebugString");
    LogChoices(m_Tour, "tourSelectedDebugString");
    LogChoices(m_Overs, "overSelectedDebugString");
}

void RankedCheats::LoadAllPlayers()
{
    RankedDataUpdater& team    = RankedDataUpdater::Instance();
    // Cards that the team already owns are skipped, so their contracts stay as they are.
    const bool         hasTeam = team.Change([&team](RankedUserModel& model) {
        for (const RankedPlayerDatum& card : team.GetPlayerList())
            if (!model.Find(card.ID))
                model.Add(card.ID, card.CardType);
        // Afterwards no card is marked as new, not even one that was before the cheat.
        model.newPlayers.clear();
    });
    ReportPanel::Write(hasTeam ? fmt::format("The team owns all {} cards now.", team.GetPlayerList().size())
                               : "There is no ranked team yet.");
}

void RankedCheats::CheatResetAllContracts()
{
    ChangeContracts([](RankedPlayerID& card) { card.contracts = card.GetMaxContracts(); });
}

void RankedCheats::CheatResetContractsForPlayingXI()
{
    // Null when no PlayerManagementView is above this object. The eleven then comes from the
    // default team, and there is no selection to reset.
    PlayerManagementView* screen = GetGameObject().GetInParents<PlayerManagementView>();
    std::set<int>         eleven;
    for (const RankedPlayerDatum* card : GetSelectedSquad(screen ? screen->GetTeamType() : RankedTeamType::RankedDefaultTeam))
        eleven.insert(card->ID);
    // Only owned cards whose id is in the eleven are refilled.
    ChangeContracts([&](RankedPlayerID& card) {
        if (eleven.contains(card.uid))
            card.contracts = card.GetMaxContracts();
    });
    if (screen)
        screen->ResetSelection();
}

void RankedCheats::CheatIncrementAllContracts()
{
    // This can go past GetMaxContracts(); the reset cheats bring the number back to it.
    ChangeContracts([](RankedPlayerID& card) { ++card.contracts; });
}

void RankedCheats::CheatReduceContractsofPlayersRandomly()
{
    ChangeContracts([](RankedPlayerID& card) {
        // Drawn for each card separately. A card with 1 contract can drop to 0, and one with 0
        // stays there.
        if (Random::Other().Int(0, 2) == 0)
            card.contracts = std::max(card.contracts - 1, 0);
    });
}

void RankedCheats::ChangeExperience(int sign)
{
    // With sign -1 a draw of 30 becomes -30. A team at 20 then ends at 0, while the report still
    // says -30 XP.
    const int  experience = sign * Random::Other().Int(10, 50);
    const bool hasTeam    = RankedDataUpdater::Instance().Change(
        [experience](RankedUserModel& team) { team.exp = std::max(team.exp + experience, 0.0); });
    if (!hasTeam)
        return ReportPanel::Write("There is no ranked team yet.");
    ReportPanel::Write(fmt::format("{:+} XP: the team is at {:.0f}, {}.", experience,
                                   RankedDataUpdater::Instance().GetModel()->exp, GetLevelName(GetRankedLevel())));
    // There is a hub to refresh only when this object is somewhere below one.
    if (HubGuide* hub = GetGameObject().GetInParents<HubGuide>())
        hub->ShowNews();
}

// The direction comes from sign alone: 500 and -500 typed in the field both add 500 with AddMPs
// and both take 500 with RemoveMPs.
void RankedCheats::ChangeMoney(int sign)
{
    constexpr int            Most   = 1'000'000;
    const std::optional<int> amount = ReadNumber<int>(m_Amount.Get()->GetText());
    // Widened first, because the absolute value of the smallest int doesn't fit into an int. Past
    // this limit, the plain abs below can't overflow.
    if (!amount || std::abs(static_cast<long long>(*amount)) > Most)
        return ReportPanel::Write("Type a whole number of MP, a million at most.");
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // Without a team the test stops before UpdateCurrency. Inside the branch, team tells which of
    // the two reasons to report.
    if (!team || !RankedDataUpdater::Instance().UpdateCurrency(0, sign * std::abs(*amount)))
        return ReportPanel::Write(team ? "The team has fewer MP than that." : "There is no ranked team yet.");
    ReportPanel::Write(fmt::format("The team has {} MP now.", RankedDataUpdater::Instance().GetModel()->mp));
}

void RankedCheats::SubmitScore()
{
    const auto result = FromText<MatchResult>(GetChosenWords(m_Result)).value_or(MatchResult::None);
    // The tour is passed on as the position in its list, but the overs are read from the text of
    // the entry, with 2 if it is no number.
    const int  tour = m_Tour.Get()->GetChosen(), overs = ReadNumber<int>(GetChosenWords(m_Overs)).value_or(2);
    Log::Info(fmt::format("MultiplayerMainMenuView debugResult {} || debugActiveTour : {} || debugOver :{}", ToText(result),
                          tour, overs));
    const int score = Leagues::Instance().GetMPRankLBScore(result, tour, overs);
    // Captures copies, since the answer may come when this method has already returned.
    Leagues::Instance().SubmitScore(score, false, [=](bool isDone) {
        ReportPanel::Write(fmt::format("{}, tour {}, {} overs: {} league points{}", ToText(result), tour, overs, score,
                                       isDone ? "" : ", which no server has taken"));
    });
}

void RankedCheats::SetLeague()
{
    // A name that matches no rank gives Gully.
    const auto rank = FromText<MPPlayerRank>(GetChosenWords(m_League)).value_or(MPPlayerRank::Gully);
    GameManager::Instance()->GetUserProfile().mPPlayerRank = rank;
    ReportPanel::Write("MultiplayerMainMenuView mPPlayerRank : " + ToText(rank));
    // Comes after the rank is set, so that the saved profile contains it.
    GameManager::Instance()->SaveUserProfileData();
}

// There is no region to choose or forget: all players of a server meet on it.
void RankedCheats::Reconnect()
{
    constexpr float MostSeconds = 10;

    // The notice goes up before the connection is cut, so it covers both steps that follow.
    ResuableUIContainer::Show<Orvel::UI::ServerNotificationView>()->UpdateView("ESTABLISHING CONNECTION", true, MostSeconds,
                                                                               true);
    MLManager::Instance().Disconnect();
    Log::Info("MultiplayerMainMenu ::  DebugPhotonReconnectRegion");
    MLManager::Instance().EstablishConnection();
}
