#include "modes/tournamentmenu/FBPollView.h"

#include "core/defines/SceneDefines.h"
#include "core/defines/Wallet.h"
#include "core/events/Toasts.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "modes/tournaments/Tournaments.h"
#include "setup/options/Costs.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/InternetStatus.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

REFLECT(PollCard)
{
    FIELD(m_Picture);
    FIELD(m_Trophy);
    FIELD(m_Name);
    FIELD(m_Info);
    FIELD(m_Play);
    METHOD(OnPlay);
}

REFLECT(FBPollView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Daily);
    FIELD(m_Weekly);
    FIELD(m_SampleUnfinished);
}

namespace
{
struct OpenedByPoll
{
    std::optional<TournamentType> daily, weekly;
    std::vector<TournamentType>   unfinished;  // opened by an earlier day or week
};

bool GetIsUnfinished(const TournamentProgressionData& record)
{
    return record.GetIsWaiting() && record.tournamentPrefs && record.tournamentPrefs->IsActiveInFBPoll;
}

OpenedByPoll FindOpened()
{
    using namespace TournamentFBPoll;
    const CloudConfig  config = GetConfig();
    const std::int64_t now    = GetServerDateTime();
    OpenedByPoll       opened;
    opened.daily  = FindTournament(GetTournamentDailyUnlockedID(config, now));
    opened.weekly = FindTournament(GetTournamentWeeklyUnlockedID(config, now));

    for (const TournamentData& row : GameDataReader::Instance().GetTournamentData())
    {
        const TournamentType type = row.config.ID;
        if (type != opened.daily && type != opened.weekly && GetIsUnfinished(Tournaments::Instance().Get(type)))
            opened.unfinished.push_back(type);
    }
    return opened;
}

// Without a server there are no accounts, so guests may play too.
bool GetNeedsAccount()
{
    const Account* user = Accounts::Instance().GetUser();
    return (!user || user->GetIsGuest()) && RemoteConfigHandler::GetHasServerAnswered();
}

void OpenPoll(Orvel::UI::StateMachine& menu)
{
    if (GetNeedsAccount())
        return AskToSignIn(menu, "GUEST USERS CAN NOT ACCESS THIS FEATURE. PLEASE LOGIN TO PLAY USER'S CHOICE TOURNAMENT.");
    if (!isInternetConnectionAvailable(false))
        return Toasts::Raise("YOU NEED TO CONNECT TO INTERNET TO PLAY THE MATCH.");
    const OpenedByPoll opened = FindOpened();
    if (opened.daily || opened.weekly || !opened.unfinished.empty())
        menu.Open("FBPollView");
    else
        Toasts::Raise("CURRENTLY, NO TOURNAMENTS ARE AVAILABLE");
}

std::string ChooseRibbon()
{
    const auto isUnfinished = [](const TournamentData& row) {
        return GetIsUnfinished(Tournaments::Instance().Get(row.config.ID));
    };
    if (GetNeedsAccount())
        return "Sign in";
    return std::ranges::any_of(GameDataReader::Instance().GetTournamentData(), isUnfinished) ? "Resume" : "";
}

const ModeEntry s_Poll({ .card = "FBPOLL", .open = &OpenPoll, .getRibbon = &ChooseRibbon });
}

void FBPollView::OnShow()
{
    const OpenedByPoll opened = FindOpened();
    const auto         show   = [](const Handle<PollCard>& card, std::optional<TournamentType> type) {
        card.Get()->GetGameObject().SetActive(type.has_value());
        if (type)
            card.Get()->Show(*type);
    };
    show(m_Daily, opened.daily);
    show(m_Weekly, opened.weekly);

    GameObject& sample = m_SampleUnfinished.Get()->GetGameObject();
    while (m_Unfinished.size() < opened.unfinished.size())
        m_Unfinished.emplace_back(sample.Clone(sample.GetParent()).Get<PollCard>());
    for (std::size_t i = 0; i < m_Unfinished.size(); ++i)
        show(m_Unfinished[i], i < opened.unfinished.size() ? std::optional(opened.unfinished[i]) : std::nullopt);
}

void PollCard::Show(TournamentType type)
{
    m_Type                    = type;
    const TournamentData& row = *GameDataReader::Instance().GetTournamentData(type);
    m_Picture.Get()->LoadSprite("UI/Grounds/" + row.config.imageName);
    m_Trophy.Get()->SetSprite(GameDataReader::GetTrophySprite(type));
    SetWords(m_Name, row.config.name);
    SetWords(m_Info, row.config.trophyInfo);
    if (Tournaments::Instance().Get(type).GetIsWaiting())
        m_Play.Get()->SetUIButtonType("CONTINUE", ButtonType::YELLOW);
    else if (const std::optional<ItemAttributes> cost = Tournaments::Instance().GetEntryCost(type))
        m_Play.Get()->SetIconandCountButton("PLAY", Wallet::Tickets, fmt::format("x {}", cost->value), ButtonType::GREEN);
    else
        m_Play.Get()->SetUIButtonType("PLAY", ButtonType::GREEN);
}

void PollCard::OnPlay()
{
    Tournaments& tournaments = Tournaments::Instance();
    const bool   isContinued = tournaments.Get(m_Type).GetIsWaiting();
    const auto   cost        = tournaments.GetEntryCost(m_Type);
    if (!isContinued && cost && !PurchaseManager::Instance().CanPurchase(*cost))
        return ShowShortage(*cost);
    tournaments.setTournamentType(m_Type);
    if (!isContinued)
    {
        tournaments.ResetTournamentPrefs();
        tournaments.GetRun()->IsActiveInFBPoll = true;
    }
    AnalyticsEvent::Instance().TournamentEnter(m_Type, isContinued);
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_TOURNAMENT_MENU);
}
