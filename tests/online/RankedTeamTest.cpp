#include "core/defines/Wallet.h"
#include "core/settings/ServerAddress.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "economy/packs/CardPacks.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Random.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "online/leagues/LeagueRecords.h"
#include "online/ranked/RankedContracts.h"
#include "online/ranked/RankedEleven.h"
#include "online/ranked/RankedLevels.h"
#include "online/ranked/RankedTeams.h"
#include "online/ranked/RankedTiers.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/session/OnlineScreens.h"
#include "online/team/PlayerManagementView.h"
#include "tests/FakeLine.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <set>

class RankedTeam : public GameTest
{
protected:
    static RankedDataUpdater&     GetTeam() { return RankedDataUpdater::Instance(); }
    static const RankedUserModel& GetModel() { return *GetTeam().GetModel(); }

    static void MakeTeam()
    {
        GetTeam().CreateNewRankedModel({ .name = "Testers", .un_lvl = { 0 } });
        Random             random;
        RankedPlayerPicker picker(GetTeam().GetPlayerList(), {}, random);
        GetTeam().AddPlayers(picker.GetStarterPack());
    }
};

TEST_F(RankedTeam, EachLevelIsRewardedOnceHoweverFastItIsReached)
{
    MakeTeam();
    const auto climb = [](int experience) {
        GetTeam().Change([=](RankedUserModel& model) { model.AddExperience(RankedTeamType::RankedDefaultTeam, experience); });
    };
    std::vector<int> shown;
    for (const int experience : { 10, 60, 0, 400, 900, 2000, 1600, 30 })
    {
        climb(experience);
        if (const std::optional<RankedLevelUp> news = TakeRankedLevelUp())
        {
            EXPECT_LT(news->previous->UID, news->current->UID);
            shown.push_back(news->current->UID);
            ForgetRankedLevelUp(*news);
        }
        EXPECT_FALSE(TakeRankedLevelUp());
    }
    EXPECT_EQ(GetModel().exp, 5000);
    EXPECT_EQ(shown.back(), 32) << "the top of the ladder is a place too";
    const std::set<int> rewarded(GetModel().un_lvl.begin(), GetModel().un_lvl.end());
    EXPECT_EQ(rewarded.size(), 33u);
    EXPECT_EQ(GetModel().un_lvl.size(), 33u);

    const std::size_t cards = GetModel().i_players.size();
    Restart();
    EXPECT_FALSE(TakeRankedLevelUp());
    EXPECT_EQ(GetModel().i_players.size(), cards);
}

TEST_F(RankedTeam, AGameThatIsClosedBeforeTheCongratulationLosesAndDoublesNothing)
{
    MakeTeam();
    GetTeam().Change([](RankedUserModel& model) { model.AddExperience(RankedTeamType::RankedDefaultTeam, 60); });
    const std::optional<RankedLevelUp> news = TakeRankedLevelUp();
    ASSERT_TRUE(news && !news->gift.cards.empty());
    const std::size_t cards = GetModel().i_players.size();
    Restart();
    const std::optional<RankedLevelUp> again = TakeRankedLevelUp();
    ASSERT_TRUE(again);
    EXPECT_EQ(again->GetCards(), news->GetCards());
    EXPECT_EQ(again->gift.jerseys, news->gift.jerseys);
    EXPECT_EQ(GetModel().i_players.size(), cards);
    ForgetRankedLevelUp(*again);
    EXPECT_TRUE(GetModel().levelGift.GetIsEmpty());
}

TEST_F(RankedTeam, TheExperienceHasAGoalUpToTheTopOfTheLadder)
{
    MakeTeam();
    for (const auto& [experience, isAbove] : { std::pair(49, false), { 50, false }, { 3900, false }, { 3901, true } })
    {
        GetTeam().Change([experience](RankedUserModel& model) { model.exp = experience; });
        EXPECT_EQ(GetIsAboveLadder(), isAbove) << experience;
    }
}

// The ladder promises a jersey for each season.
TEST_F(RankedTeam, ALevelGivesAnotherJerseyIfTheTeamHasItsOwn)
{
    MakeTeam();
    const auto    level = std::ranges::find_if(GetTeam().GetLadder().levels, [](const auto& one) { return one.JerseyID >= 0; });
    std::set<int> jerseys;
    for (int season = 0; season < 3; ++season)
    {
        GetTeam().Change([&level](RankedUserModel& model) {
            model.un_lvl    = { 0 };
            model.exp       = level->MinValue;
            model.levelGift = {};
        });
        const std::optional<RankedLevelUp> news = TakeRankedLevelUp();
        ASSERT_TRUE(news && news->gift.jerseys.size() == 1);
        jerseys.insert(news->gift.jerseys.front());
    }
    EXPECT_EQ(jerseys.size(), 3u);
    EXPECT_TRUE(jerseys.contains(level->JerseyID));
}

TEST_F(RankedTeam, EachKindOfTeamKeepsItsOwnElevenAndCaptain)
{
    MakeTeam();
    using enum RankedTeamType;
    const RankedCards owned = GetTeam().GetInventory();
    const RankedCards dream(owned.rbegin(), owned.rbegin() + 11);
    SaveSelectedSquad(RankedUltimateTeam, dream);
    GetTeam().Change([&](RankedUserModel& model) { model.captains[1] = dream[4]->ID; });
    EXPECT_EQ(GetSelectedSquad(RankedUltimateTeam), dream);
    EXPECT_NE(GetSelectedSquad(RankedDefaultTeam), dream);
    EXPECT_EQ(GetTeam().GetOrCreateCaptain(RankedUltimateTeam), dream[4]);
    EXPECT_NE(GetTeam().GetOrCreateCaptain(RankedDefaultTeam), nullptr);

    // What the player has left incomplete stays so, and doesn't play.
    SaveSelectedSquad(RankedUltimateTeam, { dream.begin(), dream.begin() + 10 });
    EXPECT_EQ(GetSelectedSquad(RankedUltimateTeam).size(), 10u);
    EXPECT_EQ(CheckForRankedSquadCompositionRule(GetSelectedSquad(RankedUltimateTeam), dream[4]->ID),
              "Please add min 11 players to the playing XI squad");

    // A sold card costs only its own place.
    SaveSelectedSquad(RankedUltimateTeam, dream);
    GetTeam().DiscardPlayers({ dream[2]->ID });
    RankedCards rest = dream;
    rest.erase(rest.begin() + 2);
    EXPECT_EQ(GetSquadToManage(RankedUltimateTeam), rest);
    EXPECT_EQ(GetSelectedSquad(RankedUltimateTeam).size(), 11u) << "until then, the best eleven plays";
}

TEST_F(RankedTeam, NewContractsCostWhatTheBillSaysOrNothingHappens)
{
    MakeTeam();
    const RankedCards eleven = GetSelectedSquad(RankedTeamType::RankedDefaultTeam);
    for (int match = 0; match < 3; ++match)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    const ContractBill expired = GetBillForExpired(eleven), all = GetBillForAll(eleven);
    ASSERT_GT(expired.gems, 0);
    EXPECT_EQ(all.contracts, 33);

    const int gems = GetWallet().Get(Wallet::Gems);
    GetWallet().Add(Wallet::Gems, all.gems - 1 - gems);
    EXPECT_FALSE(Pay(all, true));
    EXPECT_EQ(GetWallet().Get(Wallet::Gems), all.gems - 1);
    EXPECT_FALSE(AllTeamPlayersHaveAvailableContracts(RankedTeamType::RankedDefaultTeam));
    EXPECT_TRUE(Pay(expired, false));
    EXPECT_EQ(GetWallet().Get(Wallet::Gems), all.gems - 1 - expired.gems);
    EXPECT_TRUE(AllTeamPlayersHaveAvailableContracts(RankedTeamType::RankedDefaultTeam));
}

TEST_F(RankedTeam, WithoutContractsItMissesOnlyTheMatchesThatCostThem)
{
    using enum Defines::MatchType;
    MakeTeam();
    for (int match = 0; match < 3; ++match)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    for (const Defines::MatchType match : { RANKED_MULTIPLAYER, RANKED_PRO_TEAM, FRIENDLY })
        EXPECT_FALSE(CheckEleven(match)) << ToText(match);
    for (const Defines::MatchType match : { MULTIPLAYER, WORLDCUP_EVENT, COOP, _2PVS2P })
        EXPECT_TRUE(CheckEleven(match)) << ToText(match);
}

TEST_F(RankedTeam, GemsThatAreBoughtForContractsLeadBackToThem)
{
    MakeTeam();
    for (int match = 0; match < 3; ++match)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    GetWallet().Set(Wallet::Gems, 0);
    PurchaseManager::Instance().inappPurchaseManager.SetPayment([](const auto&, int, const auto& answer) { answer({}); });
    GetProfile().multiplayerFTUEState          = FTUEState::Multiplayer_Complete;
    GetProfile().isRenewContractsFTUECompleted = true;
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap TeamSelection\n tap Close\n tap Card1\n tap SingleContractButton\n tap Store\n wait eGems\n"
                     "key Escape\n wait AutoSelect\n wait 1\n key Escape\n wait Shop\n wait 1"));
    EXPECT_TRUE(Play("tap TeamSelection\n drag Card5 Card5 1\n expect Total 10/11\n tap RenewElevenButton\n"
                     "tap Buy\n wait 1\n wait \"Renew contracts\""));
    EXPECT_GT(GetWallet().Get(Wallet::Gems), 0);
    EXPECT_EQ(GetSelectedSquad(RankedTeamType::RankedDefaultTeam).size(), 10u) << "the player may go to the store instead";
}

TEST_F(RankedTeam, ItsHomeSaysWhenAGiftOrAPackWaits)
{
    constexpr int Hours = 100;

    MakeTeam();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(
        Play("wait Ready\n tap DailyReward\n tap Collect1\n wait COLLECTED\n wait 1\n key Escape\n wait 1\n key Escape\n"
             "wait Shop\n gone Ready 1"));
    ASSERT_TRUE(CardPacks().Add(1));
    // A new player is led to his first pack, and when it is ready, to who is in it. The guide lets him press nothing else.
    EXPECT_TRUE(Play("wait Unlock\n key Enter\n wait WaitForPack\n key Enter\n tap ClosePacks\n tap Shop\n wait LogosBtn\n"
                     "key Escape\n wait Shop\n gone Unlock 0.1\n gone Ready 0.1"));
    for (int hour = 0; hour < Hours; ++hour)
        CardPacks::TakeAnHourOff(CardPacks::GetWaiting().front());
    EXPECT_TRUE(
        Play("wait Ready\n key Enter\n wait OpenPack\n key Enter\n tap OK\n wait 1\n key Enter\n wait \"New players\""));
}

TEST_F(RankedTeam, TheResultOfALeagueWaitsUntilItsNewLevelWasRead)
{
    MakeTeam();
    GetTeam().Change([](RankedUserModel& model) { model.AddExperience(RankedTeamType::RankedDefaultTeam, 60); });
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    LoadScene("UI_Multiplayer_Home");
    ASSERT_TRUE(Play("wait \"LEVEL UP\""));
    CachedData::Set("LeagueStatusToShow_" + Accounts::Instance().GetUser()->id,
                    WriteJson(MPLeagueStatus{ .Rank = MPPlayerRank::Beginner3 }));
    EXPECT_TRUE(Play(
        "wait 2\n expect \"LEVEL UP\"\n tap ContinueBtn\n wait 2\n tap ContinueBtn\n until \"LEAGUE RESULTS\" NextButton"));
}

// It lets the player press nothing else, and without gems that led to the till.
TEST_F(RankedTeam, TheGuideToNewContractsWaitsForTheGemsToBuyThem)
{
    constexpr const char* Hint =
        "\"Somebody has no contracts left and can't play. Renew them here, or let him rest: each match "
        "brings one back.\"";
    MakeTeam();
    for (int match = 0; match < 3; ++match)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    GetWallet().Set(Wallet::Gems, 0);
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap TeamSelection\n tap Close\n tap Card1\n wait \"Each match he rests brings a contract back\"\n"
                     "key Escape\n wait 1\n key Escape"));
    // Its button is hidden while a player of the eleven is selected.
    ASSERT_TRUE(Play("tap TeamSelection\n tap P1\n wait CaptainButton"));
    GetWallet().Set(Wallet::Gems, 100);
    GetTeam().Change([](RankedUserModel&) {});
    EXPECT_TRUE(Play(std::string("wait 0.7\n gone ") + Hint + " 0.1\n tap P1\n wait " + Hint +
                     "\n tap RenewElevenButton\n wait \"Renew contracts\""));
}

// It blocks everything else, so the player would have to close the game.
TEST_F(RankedTeam, AGuideEndsWhenItsButtonCantBePressedAnyMore)
{
    struct Case
    {
        const char* what;
        void (*change)(Button& button, bool isThere);
        float secondsAway;
        int   slowFrames;
        bool  ends;
    };
    const auto hide    = [](Button& button, bool isThere) { button.GetGameObject().SetActive(isThere); };
    const auto disable = [](Button& button, bool isThere) { button.SetIsInteractable(isThere); };
    const auto cover   = [](Button&, bool isThere) {
        using Orvel::UI::PopupBuilder;
        isThere ? PopupBuilder::Hide() : PopupBuilder::Reset().SetTitle("Alert").SetButton("OK").Show();
    };
    const Case cases[]{
        { "hidden", hide, 2, 0, true },
        { "disabled", disable, 2, 0, true },
        { "disabled for a moment", disable, 0.5f, 0, false },
        { "disabled for slow frames", disable, 0, 3, false },
        { "below a popup", cover, 2, 0, false },
    };
    MakeTeam();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_TeamManagement;
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        LoadScene("UI_Multiplayer_Home");
        ASSERT_TRUE(Play("tap TeamSelection\n wait \"These are the rules for your eleven. Have a read, then press OK.\""));
        const GameObject& screen = GameObject::FindFirst<PlayerManagementView>()->GetGameObject();
        Button&           button = *screen.FindPath("RulesPanel/Box/Close")->Get<Button>();
        c.change(button, false);
        RunSeconds(c.secondsAway);
        for (int frame = 0; frame < c.slowFrames; ++frame)
            GetEngine().RunFrame(1);
        c.change(button, true);
        RunSeconds(1);
        EXPECT_EQ(GuidedTour::isFTUEPlaying(), !c.ends);
        EXPECT_EQ(screen.FindPath("List")->Get<ScrollView>()->GetIsEnabled(), c.ends);
    }
}

// Without a server it would lead to a message, and be over.
TEST_F(RankedTeam, TheGuideToTheFirstMatchComesAndGoesWithTheServer)
{
    const std::string           hint  = "\"Your eleven is ready. Time to play somebody!\"";
    FakeLine*                   line  = nullptr;
    const RoomClient::LineMaker usual = std::exchange(RoomClient::makeLine, [&line](const std::string& path) {
        auto made = std::make_unique<FakeLine>(path);
        line      = made.get();
        return made;
    });
    MakeTeam();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_1V1;
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap _1vs1\n wait \"No server\"\n tap OK\n tap Packs\n wait ClosePacks"));
    RoomClient& client = MLManager::Instance().GetClient();
    ASSERT_TRUE(client.Connect("token", "Testers", {}));
    line->Say(Protocol::Kind::Welcome, { { "user", "me" } });
    client.Service();
    EXPECT_TRUE(Play("wait 1\n gone " + hint + " 0.1\n tap ClosePacks\n wait " + hint));
    line->state = MessageLine::State::Closed;
    client.Service();
    EXPECT_TRUE(Play("gone " + hint + "\n tap Packs"));
    RoomClient::makeLine = usual;
}

TEST_F(RankedTeam, AutoSelectLeavesOutWhoeverHasNoContractsAndIsntNeeded)
{
    MakeTeam();
    for (int match = 0; match < 3; ++match)
        UpdateContractsAtMatchStart(RankedTeamType::RankedDefaultTeam);
    GetProfile().multiplayerFTUEState          = FTUEState::Multiplayer_Complete;
    GetProfile().isRenewContractsFTUECompleted = true;
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap TeamSelection\n tap Close\n tap AutoSelect\n tap YES\n wait 1"));
    EXPECT_TRUE(CheckEleven(Defines::MatchType::FRIENDLY));

    for (const RankedPlayerDatum* card : GetTeam().GetInventory())
        if (card->GetCanKeep())
            UpdateContractsOfPlayer(card->ID, -GetModel().Find(card->ID)->contracts);
    EXPECT_TRUE(Play("tap AutoSelect\n tap YES\n wait 1"));
    EXPECT_EQ(std::ranges::count_if(GetSelectedSquad(RankedTeamType::RankedDefaultTeam),
                                    [](const auto* card) { return GetModel().Find(card->ID)->contracts == 0; }),
              1)
        << "the one who keeps";
}

TEST_F(RankedTeam, SecondCopiesAreSoldAndTheCardStays)
{
    MakeTeam();
    const RankedPlayerDatum* card = GetTeam().GetInventory().front();
    GetTeam().AddPlayers({ card, card });
    EXPECT_EQ(GetModel().Find(card->ID)->count, 3);
    GetTeam().DiscardCopies({ card->ID });
    EXPECT_EQ(GetModel().Find(card->ID)->count, 1);
    EXPECT_EQ(GetModel().mc, 2 * RankedDataUpdater::GetDiscardReward(card->CardType).first);
}

TEST_F(RankedTeam, CardsThatThisVersionLacksWaitForOneThatHasThem)
{
    MakeTeam();
    const std::size_t    cards   = GetModel().i_players.size();
    const RankedPlayerID unknown = { .uid = 999'999, .level = 5, .count = 2 };
    GetTeam().Change([&](RankedUserModel& model) {
        std::swap(model.i_players.front(), model.unknownPlayers.emplace_back(unknown));  // as after an update
    });
    Restart();
    EXPECT_EQ(GetModel().i_players.size(), cards);
    ASSERT_EQ(GetModel().unknownPlayers.size(), 1u);
    EXPECT_EQ(GetModel().unknownPlayers.front().uid, unknown.uid);
    EXPECT_EQ(GetModel().unknownPlayers.front().level, unknown.level);
    EXPECT_EQ(GetModel().unknownPlayers.front().count, unknown.count);
}

TEST_F(RankedTeam, ALeagueOfTrophiesRewardsOnceWhoeverReachesIt)
{
    MakeTeam();
    GetWallet().Set(Wallet::Trophies, 60);
    const int coins = GetWallet().Get(Wallet::Coins);
    EXPECT_TRUE(Play(
        "scene UI_Multiplayer_Home\nwait \"Your trophies have taken you to this league. Its rewards are yours!\"\ntap Ok"));
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins + 200 + 500);
    Restart();
    EXPECT_TRUE(Play("scene UI_Multiplayer_Home\nwait Shop\nwait 1"));
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins + 200 + 500);
}

TEST_F(RankedTeam, AnIncompleteElevenIsShownToThePlayerOnce)
{
    MakeTeam();
    GetTeam().GetOrCreateCaptain(RankedTeamType::RankedDefaultTeam);
    RankedCards eleven = GetSelectedSquad(RankedTeamType::RankedDefaultTeam);
    eleven.pop_back();
    SaveSelectedSquad(RankedTeamType::RankedDefaultTeam, eleven);
    EXPECT_TRUE(
        Play("scene UI_Multiplayer_Home\nwait RulesPanel\ntap OK\nkey Escape\nwait Shop\nwait 2\ntap Shop\nwait LogosBtn"));
}

TEST_F(RankedTeam, AnInvitationCanBeAcceptedOverAnyWindow)
{
    MakeTeam();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    LoadScene("UI_Multiplayer_Home");
    ASSERT_TRUE(Play("tap Packs\nwait \"Empty slot\""));
    OnlineScreens::OpenMatchUp(*ResuableUIContainer::GetStateMachine(),
                               { .type = Defines::MatchType::FRIENDLY, .room = "k3p7wd" });
    EXPECT_TRUE(Play("gone \"Empty slot\""));
}

TEST_F(RankedTeam, AnInvitationCanBeAcceptedOnTheWayBackToAMatch)
{
    const LocalServer silent([](const std::string&) { return std::nullopt; });  // a refusal would end the search
    ServerAddress::Remember(silent.GetAddress());
    MakeTeam();
    Accounts::Instance().Update({ .id = "1", .token = "token" });
    SaveSession({ .roomID = "k3p7wd", .createdAt = Clock::Get().GetUtcTicks() });
    LoadScene("UI_Multiplayer_Home");
    ASSERT_TRUE(Play("tap PlayBtn\nwait \"REJOINING MATCH...\""));
    OnlineScreens::OpenMatchUp(*ResuableUIContainer::GetStateMachine(),
                               { .type = Defines::MatchType::FRIENDLY, .room = "p7wdk3" });
    ASSERT_TRUE(Play("wait 1"));
    EXPECT_EQ(MLManager::Instance().GetLocalUserState(), MLState::kMatchMaking);
}

TEST(RankedTiers, PointsFollowTheMarginWithinTheTiersLimits)
{
    PlayerTierData table;
    table.playerTierDictionary[0] = { .tier                   = 0,
                                      .minPP                  = 0,
                                      .maxPP                  = 199,
                                      .minPPGainCap           = 20,
                                      .maxPPGainCap           = 50,
                                      .minPPLossCap           = 5,
                                      .maxPPLossCap           = 150,
                                      .ppGainWicketMultiplier = 10,
                                      .ppLossRunMultiplier    = 2 };
    table.playerTierDictionary[1] = { .tier = 1, .minRequiredRank = 100, .maxRequiredRank = 1 };
    struct Case
    {
        RankedResult result;
        int          margin, points;
    };
    using enum RankedResult;
    for (const Case& c : { Case{ WON_BY_WICKETS, 3, 130 }, Case{ WON_BY_WICKETS, 1, 120 }, Case{ WON_BY_WICKETS, 9, 150 },
                           Case{ LOST_BY_RUNS, 60, 0 }, Case{ NO_RESULT, 0, 0 } })
        EXPECT_EQ(RankedTiers::GetResultingExp(table, { 100, 0 }, c.result, c.margin), c.points);
    EXPECT_EQ(RankedTiers::GetTier(table, { 500, 50 }), 1);
    EXPECT_EQ(RankedTiers::GetNextTier(table, 1), 1) << "it is the highest";
    EXPECT_EQ(RankedTiers::GetTier(table, { 500, 101 }), 0);
    EXPECT_EQ((LeaderBoardStats{ 900, 10, 80, 7, 20 }.GetScore()), 1000007);
}

// The guided tour blocks everything but its next step, so a game that is closed in the middle must find into it again.
TEST(RankedTour, AKillAtAnyStepOfTheTourLeavesAWayOn)
{
    const std::string scene  = "scene UI_Multiplayer_Tour\n";
    const std::string greet  = "tap START\n";
    const std::string create = "tap NameField\ntype Tourists\ntap Create\nwait 1\ntap Create\nwait 1\ntap Create\n"
                               "until TeamSelection NextButton 30\n";
    const std::string rules  = "tap TeamSelection\nwait RulesPanel\ntap OK\n";
    const std::string player = "tap Card1\nwait BATTING\ntap OK\n";
    const std::string eleven = "wait \"Hold the card to put him into your eleven.\"\ndrag Card1 Card1 1\n";
    const std::string rest   = "wait \"He is in! Hold the card again to take him out.\"\ndrag Card1 Card1 1\ntap AutoSelect\n"
                               "until CaptainButton \"P1, P2\"\ntap CaptainButton\ntap BackBtn\n";
    const std::string play   = "tap _1vs1\nwait \"No server\"\n";
    const std::string manage = rules + player + eleven + rest;
    const struct
    {
        const char* where;
        std::string before, after;
    } cases[]{
        { "at the welcome", "wait START\n", greet + create + manage + play },
        { "while the team gets its name", greet + "tap NameField\ntype Tou\n", create + manage + play },
        { "when the first players come", greet + create, manage + play },
        { "at the rules", greet + create + "tap TeamSelection\nwait RulesPanel\n", manage + play },
        { "with a player in the eleven", greet + create + rules + player + eleven, manage + play },
        { "at the end", greet + create + manage, play },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.where);
        TestGame game;
        EXPECT_TRUE(game.Play(scene + c.before));
        game.Restart();
        EXPECT_TRUE(game.Play(scene + c.after));
    }
}
