#include "online/team/MultiplayerMainMenuView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "economy/packs/CardPacks.h"
#include "economy/packs/GachasPanel.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/contest/Contest.h"
#include "online/contest/ContestViews.h"
#include "online/four/CoopSelectionView.h"
#include "online/four/Mode2PVs2PRoomView.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/hub/Merits.h"
#include "online/hub/OnlineDoor.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedEleven.h"
#include "online/ranked/RankedTeams.h"
#include "online/results/MatchConcluder.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/setup/UnRankedExistingGameView.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedCalendar.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/StarterPackView.h"
#include "online/spectate/SpectateAdmin.h"
#include "online/team/DiscardPlayerManagement.h"
#include "online/team/HubGuide.h"
#include "online/team/MatchEntry.h"
#include "online/team/MultiplayerMainMenuTutorial.h"
#include "online/team/MultiplayerRewardView.h"
#include "online/team/PlayerManagementView.h"
#include "online/team/TeamCreatorView.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "online/tours/OverSelectionView.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/notices/SpecialCasePopup.h"
#include "ui/popup/PopupBuilder.h"
#include "user/bars/StoreEntry.h"
#include "user/home/WhatsNew.h"

#include <fmt/format.h>
#include <numeric>

using Defines::MatchType;
using Orvel::UI::PopupBuilder;

namespace
{
constexpr float SecondsToFirstVerdict = 3, SecondsBetweenVerdicts = 30;
}

REFLECT(MultiplayerMainMenuView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Players);
    FIELD(m_Rating);
    FIELD(m_TutorialMark);
    FIELD(m_JerseyMark);
    FIELD(m_GiftMark);
    FIELD(m_PackMark);
    FIELD(m_PackWords);
    METHOD(OnPlay);
    METHOD(OnPlayWithFriends);
    METHOD(OnCoop);
    METHOD(OnTwoAgainstTwo);
    METHOD(OnUnranked);
    METHOD(OnContest);
    METHOD(OnWatch);
    METHOD(OnOffers);
    METHOD(OnPacks);
    METHOD(ShowTutorial);
    METHOD(Open);
    METHOD(OnManageTeam);
}

bool MultiplayerMainMenuView::isStackable() const
{
    return !LoadSession();
}

void MultiplayerMainMenuView::OnInitialize()
{
    RankedDataUpdater::onChanged.Add(*this, [this] {
        if (GetIsActiveAndEnabled())
            Fill();
    });
    MLManager::Instance().GetClient().onDisconnected.Add(*this, [this](RoomClient::Cause cause) {
        if (cause == RoomClient::Cause::SignedInElsewhere && GetIsActiveAndEnabled())
            GetComponent<HubGuide>()->ShowSecondLogin(*GetStateMachine());
    });
}

void MultiplayerMainMenuView::OnShow()
{
    if (!RankedDataUpdater::Instance().GetModel())
    {
        const auto create = WhileAlive(*this, [this] { GetStateMachine()->SwitchState<TeamCreatorView>(); });
        return MultiplayerRewardView::ShowOnce(create) ? void() : create();
    }
    if (LoadSession())
    {
        GetStateMachine()->SwitchState<UnRankedExistingGameView>();
        return;
    }
    SettleLeftMatches();
    CancelCalls(&MultiplayerMainMenuView::SettleAgain);
    CallRepeatedly(&MultiplayerMainMenuView::SettleAgain, SecondsToFirstVerdict, SecondsBetweenVerdicts);
    Fill();
    const bool isBanned = HubGuide::GetIsBanned();
    UpdateMerits(WhileAlive(*this, [this, isBanned] {
        if (GetIsActiveAndEnabled() && HubGuide::GetIsBanned() != isBanned)
            OnBanChanged();
    }));
    if (isBanned)
        return GetComponent<HubGuide>()->ShowBan(*GetStateMachine());  // stays offline
    // Nobody waits for the connection here: only matches need it. OnlineMark shows how far it is.
    if (!MLManager::Instance().GetIsElsewhere())
        OnlineDoor::Instance().OpenLine();
    if (RankedDataUpdater::Instance().GetInventory().size() < PlayersInTeam)
    {
        ResuableUIContainer::Show<StarterPackView>();
        return;
    }
    if (ShowNewCards())
        return;
    WCEventWinnersView::ShowIfWon(*this);
    GetComponent<HubGuide>()->Begin(*GetStateMachine());
}

// The match that the player has just left may not have been judged yet.
void MultiplayerMainMenuView::SettleAgain()
{
    if (GetIsActiveAndEnabled())
        SettleLeftMatches();
}

// The ban that this device knew may be another player's, who has played with the same progress, or over by the server's clock.
void MultiplayerMainMenuView::OnBanChanged()
{
    if (!HubGuide::GetIsBanned())
    {
        ResuableUIContainer::Hide<Orvel::UI::SpecialCasePopup>();
        return OnShow();
    }
    GetComponent<HubGuide>()->ShowBan(*GetStateMachine());
    MLManager::Instance().Disconnect();
}

// Cards from packs, and those that were bought or won before there was a team. Somebody who has played offline for months has
// hundreds, and can't leave before all are turned. So he only sees the best; the others are in his team too.
bool MultiplayerMainMenuView::ShowNewCards()
{
    constexpr std::size_t MostShown = 20;

    RankedCards cards = TakeParkedGoods();
    if (cards.size() > MostShown)
    {
        std::ranges::stable_sort(cards, std::greater(), &RankedPlayerDatum::CardRating);
        cards.resize(MostShown);
    }
    if (!cards.empty())
        GeneratedCardsView::Open(*GetStateMachine(), cards, "New players");
    return !cards.empty();
}

void MultiplayerMainMenuView::Fill()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    const RankedCards eleven = GetSelectedSquad(RankedTeamType::RankedDefaultTeam);
    const float       sum    = std::accumulate(eleven.begin(), eleven.end(), 0.0f,
                                               [](float all, const RankedPlayerDatum* card) { return all + card->CardRating; });
    SetShown(m_TutorialMark, !MultiplayerMainMenuTutorial::GetIsRead());
    SetShown(m_JerseyMark, WhatsNew::GetHasUnseen("Multiplayer"));
    SetWords(m_Players, fmt::format("{}/{}", model->i_players.size(), RankedDataUpdater::MostCards));
    SetWords(m_Rating, fmt::format("{:.0f}", eleven.empty() ? 0 : sum / static_cast<float>(eleven.size())));
}

// A gift or a pack may also come due while this screen is open.
void MultiplayerMainMenuView::OnUpdate()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    SetShown(m_GiftMark, model && RankedCalendar::GetDay(*model, RankedCalendar::GetNow()));
    const std::optional<Gacha> pack = CardPacks::FindDue();
    SetShown(m_PackMark, pack.has_value());
    SetWords(m_PackWords, pack && CardPacks::GetState(*pack) == PackState::Ready ? "Ready" : "Unlock");
}

void MultiplayerMainMenuView::Open(const std::string& screen)
{
    if (!RankedDataUpdater::Instance().GetModel())
        return;
    OpenScreen(*this, screen);
}

void MultiplayerMainMenuView::OnManageTeam()
{
    if (!RankedDataUpdater::Instance().GetModel())
        return;
    GetComponent<HubGuide>()->OnWayChosen("TeamSelection");
    if (!DiscardPlayerManagement::OpenIfFull(*GetStateMachine()))
        PlayerManagementView::Open(*GetStateMachine());
}

// Without a server the guide to the first match isn't over.
void MultiplayerMainMenuView::OnPlay()
{
    OnlineDoor::Instance().Enter(*this, [this] {
        GetComponent<HubGuide>()->OnWayChosen("_1vs1");
        Enter(MatchType::RANKED_MULTIPLAYER, [this] { OpenTours(*this, *GetStateMachine()); });
    });
}

void MultiplayerMainMenuView::OnPlayWithFriends()
{
    Enter(MatchType::FRIENDLY, [this] { MultiplayerFriendsPanel::Open(*GetStateMachine()); });
}

void MultiplayerMainMenuView::OnCoop()
{
    Enter(MatchType::COOP, [this] { GetStateMachine()->SwitchState<CoopSelectionView>(); });
}

void MultiplayerMainMenuView::OnWatch()
{
    OnlineDoor::Instance().Enter(*this, [this] { GetStateMachine()->SwitchState<SpectateAdmin>(); });
}

void MultiplayerMainMenuView::OnTwoAgainstTwo()
{
    Enter(MatchType::_2PVS2P, [this] { GetStateMachine()->SwitchState<Mode2PVs2PRoomView>(); });
}

void MultiplayerMainMenuView::OnUnranked()
{
    Enter(MatchType::MULTIPLAYER, [this] { OverSelectionView::Open(*GetStateMachine()); });
}

void MultiplayerMainMenuView::Enter(MatchType kind, std::function<void()> match)
{
    EnterMatch(*this, *GetStateMachine(), kind, std::move(match));
}

void MultiplayerMainMenuView::OnContest()
{
    OnlineDoor::Instance().Enter(*this, [this] {
        if (RankedDataUpdater::Instance().GetModel())
            OpenContest(*GetStateMachine());
    });
}

void MultiplayerMainMenuView::OnOffers()
{
    OpenStore(*this, StoreBundleType::Packs);
}

void MultiplayerMainMenuView::OnPacks()
{
    GetComponent<HubGuide>()->OnWayChosen("Packs");
    GachasPanel::Open(WhileAlive(*this, [this] {
        if (GetIsActiveAndEnabled())
            ShowNewCards();
    }));
}

void MultiplayerMainMenuView::ShowTutorial()
{
    ResuableUIContainer::Show<MultiplayerMainMenuTutorial>()->UdpateView(WhileAlive(*this, [this] { Fill(); }));
}
