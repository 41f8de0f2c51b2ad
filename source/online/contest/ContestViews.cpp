#include "online/contest/ContestViews.h"

#include "core/defines/Constants.h"
#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "online/backend/AppService.h"
#include "online/contest/Contest.h"
#include "online/hub/OnlineDoor.h"
#include "online/ranked/RankedTeams.h"
#include "online/session/OnlineScreens.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/tours/EntryFees.h"
#include "online/tours/OverSelectionView.h"
#include "online/tours/ToursData.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

using Defines::MatchType;

REFLECT(WCEventWelcomeView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_ContestEndDate);
    FIELD(m_Fee);
    FIELD(m_Grand);
    METHOD(OnEnterButtonClicked);
}
REFLECT(WorldCupEventMainMenuView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_ContestEndsInText);
    FIELD(m_Fee);
    METHOD(Play);
    METHOD(TermsAndConditions);
    METHOD(Winners);
}
REFLECT(WorldCupEventTermsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Grand);
}
REFLECT(WCWinnersView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_List);
    FIELD(m_LoadingStatus);
}
REFLECT(WCEventWinnersView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Card1);
    FIELD(m_Card2);
    FIELD(m_Header);
    FIELD(m_Prize);
    FIELD(m_PrizeSprite);
    FIELD(m_ScoreInfo);
    METHOD(Collect);
}

namespace
{
constexpr int Done = 200;

std::string GetFeeWords()
{
    return fmt::format("COST {} MP", GetEntryFee(MatchType::WORLDCUP_EVENT));
}

// Week 0 stands for the grand prize.
std::string_view GetPackName(int week)
{
    return week != 0 ? Defines::weeklyPrize : Defines::grandPrize;
}

bool GetIsPrizeTaken(const RankedUserModel& model, int week)
{
    return week != 0 ? model.contestReward >= week : model.grandPrizeTaken >= ContestTimes::Get().end;
}

bool GetHasGrandPrize()
{
    return RemoteConfigHandler::Instance().GetBooleanValue("wcEventHasGrandPrize");
}

// If the player leaves the screen meanwhile, it asks the server again at his return.
Routine ShowPrize(WCEventWinners winner, const Orvel::UI::State* home)
{
    while (!Orvel::HardwareBackButtonController::GetIsFirst(*home))
        co_await NextPass();
    ResuableUIContainer::Show<WCEventWinnersView>()->UpdateView(winner);
}

bool CheckFee()
{
    return CheckEntryFee(MatchType::WORLDCUP_EVENT, "YOU DONT HAVE SUFFICIENT MP TO PLAY THIS CONTEST.");
}
}

void WCEventWelcomeView::OnShow()
{
    SetShown(m_Grand, GetHasGrandPrize());
    SetWords(m_Fee, GetFeeWords());
}

void WCEventWelcomeView::OnFrame()
{
    const ContestTimes times = ContestTimes::Get();
    SetWords(m_ContestEndDate, (times.seconds > 0 ? "CONTEST DURATION - " : "") + times.GetWords());
}

void WCEventWelcomeView::OnEnterButtonClicked()
{
    const ContestEntry entry = EnterContest();
    if (entry == ContestEntry::TooLate)
        return Toasts::Raise(ContestTimes::Get().GetWords());
    if (entry == ContestEntry::TooLittleMP)
        return void(CheckFee());  // says so
    if (entry == ContestEntry::Entered)
        LoggerUtil::Log("Transaction success");
    Close();
    GetStateMachine()->SwitchState<WorldCupEventMainMenuView>();
}

void WorldCupEventMainMenuView::OnShow()
{
    ToursData::Instance().EndTour();
    SetWords(m_Fee, GetFeeWords());
}

void WorldCupEventMainMenuView::OnUpdate()
{
    SetWords(m_ContestEndsInText, ContestTimes::Get().GetWords());
}

void WorldCupEventMainMenuView::Play()
{
    if (ContestTimes::Get().seconds < 1)  // no win would count, so nobody pays for one
        return Toasts::Raise("THE CONTEST HAS ENDED.");
    if (!CheckFee())
        return;
    OnlineDoor::Instance().Enter(*this, [this] {
        if (!CheckEleven(MatchType::WORLDCUP_EVENT))
            return;
        if (ReadBeforeMatchMake::TakeIsDue())
            ResuableUIContainer::Show<ReadBeforeMatchMake>()->UpdateView(WhileAlive(*this, [this] { Search(); }));
        else
            Search();
    });
}

void WorldCupEventMainMenuView::Search()
{
    constexpr int kWorldCupEventOvers = 5;
    OnlineScreens::OpenMatchUp(*GetStateMachine(), { .type = MatchType::WORLDCUP_EVENT, .overs = kWorldCupEventOvers });
}

void WorldCupEventMainMenuView::TermsAndConditions()
{
    GetStateMachine()->SwitchState<WorldCupEventTermsView>();
}

void WorldCupEventMainMenuView::Winners()
{
    GetStateMachine()->SwitchState<WCWinnersView>();
}

void WorldCupEventTermsView::OnShow()
{
    SetShown(m_Grand, GetHasGrandPrize());
}

void WCWinnersView::OnShow()
{
    m_List.Get()->Show(0, {});
    if (m_CachedWCEventWinners)
        return UpdateWinnerView();
    SetWords(m_LoadingStatus, "LOADING...");
    AppService::WCEventWinner(
        WhileAlive(*this, [this](const WCEventWinnersResponse& response, int status) { TakeWinners(response, status); }));
}

void WCWinnersView::TakeWinners(const WCEventWinnersResponse& response, int status)
{
    if (status != Done)
        return SetWords(m_LoadingStatus, "UNABLE TO FETCH WINNERS DATA. PLEASE TRY AGAIN!");
    m_CachedWCEventWinners = response.WCEventWinners;
    std::ranges::stable_sort(*m_CachedWCEventWinners, {}, &WCEventWinners::rank);
    UpdateWinnerView();
}

void WCWinnersView::UpdateWinnerView()
{
    const std::vector<WCEventWinners>& winners = *m_CachedWCEventWinners;
    SetWords(m_LoadingStatus, winners.empty() ? "Nobody won a contest match last week. This week it may be you." : "");
    m_List.Get()->Show(static_cast<int>(winners.size()), [&winners](GameObject& row, int index) {
        const WCEventWinners& winner = winners[static_cast<std::size_t>(index)];
        row.FindBelow("Place")->Get<Text>()->SetPlainText(std::to_string(winner.rank));
        row.FindBelow("UserName")->Get<Text>()->SetPlainText(winner.name);
        row.FindBelow("WinningFrequency")
            ->Get<Text>()
            ->SetText(winner.week != 0 ? fmt::format("WEEK {}", winner.week) : "GRAND PRIZE WINNER");
    });
}

void WCEventWinnersView::ShowIfWon(Orvel::UI::State& home)
{
    if (!ContestTimes::Get().isRunning || RankedDataUpdater::Instance().GetModel()->contestId == 0)
        return;
    AppService::WCEventWinner(WhileAlive(home, [&home](const WCEventWinnersResponse& response, int status) {
        const Account*         user  = Accounts::Instance().GetUser();
        const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
        if (status != Done || !home.GetIsActiveAndEnabled() || !user || !model)
            return;
        // The first one first, because taking a week's prize settles all weeks before it.
        std::vector<WCEventWinners> wins = response.earlierWins;
        wins.insert(wins.end(), response.WCEventWinners.begin(), response.WCEventWinners.end());
        const auto own = std::ranges::find_if(wins, [&](const WCEventWinners& winner) {
            return winner.userId == user->id && !GetIsPrizeTaken(*model, winner.week);
        });
        if (own != wins.end())
            home.StartRoutine(ShowPrize(*own, &home));
    }));
}

void WCEventWinnersView::UpdateView(const WCEventWinners& winner)
{
    m_Week = winner.week;
    SetShown(m_Card1, winner.rank == 1);
    SetShown(m_Card2, winner.rank != 1);
    m_Header.Get()->SetPlainText(winner.name);
    SetWords(m_Prize, GetPackName(winner.week));
    m_PrizeSprite.Get()->LoadSprite(winner.week != 0 ? "Store/PackHero" : "Store/PackLegends");
    if (winner.week == 0)
        SetWords(m_ScoreInfo, fmt::format("FOR WINNING THE GRAND PRIZE WITH {} WINS", winner.score));
    else
        SetWords(m_ScoreInfo, winner.score == 1 ? "IN WEEKLY CONTEST WITH 1 WIN"
                                                : fmt::format("IN WEEKLY CONTEST WITH {} WINS", winner.score));
}

void WCEventWinnersView::Collect()
{
    RankedCards cards;
    RankedDataUpdater::Instance().Change([&](RankedUserModel& model) {
        if (GetIsPrizeTaken(model, m_Week))
            return;
        if (m_Week != 0)
            model.contestReward = m_Week;
        else
            model.grandPrizeTaken = ContestTimes::Get().end;
        cards = GiveCards(model, DrawPack(m_Week != 0 ? RankedCardType::Hero : RankedCardType::Legends));
    });
    Close();
    if (!cards.empty())
        GeneratedCardsView::Open(*GetStateMachine(), std::move(cards), std::string(GetPackName(m_Week)));
}
