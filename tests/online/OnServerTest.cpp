/*
 * Plays the game's side of rooms, match searches, accounts, cloud progress and energy against a
 * running server. Answers arrive while frames pass, so a test starts a request and then waits
 * until a condition holds. A RoomClient moves on when its Service is called, which is why the
 * waits on rooms call it in each frame. Player joins a fresh guest account to a client of its own,
 * so that one game can act as two players.
 */
#include "core/defines/Wallet.h"
#include "engine/net/Network.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "online/accounts/AccountManager.h"
#include "online/cloud/CloudSave.h"
#include "online/cloud/EnergySync.h"
#include "online/kit/EventRequest.h"
#include "online/kit/GameData.h"
#include "online/kit/SignIn.h"
#include "online/rooms/RoomClient.h"
#include "online/session/MatchSearch.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserWallet.h"
#include "user/remote/CloudBackup.h"

using Protocol::Table;

// The game's side against the real server. tests/server/RunningTest.py starts one and names it; otherwise there is nothing to test.
namespace
{
// Null if the variable isn't set. SetUp skips the test in that case, so the bodies may use it as a
// string.
const char* const Server = std::getenv("TEST_SERVER");

// Forgets the present user first, so that Connect has to bring a new one, and waits for his token.
// The result is a copy: Accounts holds one current user, whom the next call replaces.
Account SignInAsNewGuest(TestGame& game)
{
    Accounts::Instance().Forget();
    AccountManager::Instance().Connect();
    EXPECT_TRUE(game.WaitFor([] { return !Accounts::Instance().GetUser()->token.empty(); }));
    return *Accounts::Instance().GetUser();
}

class OnServer : public testing::Test
{
protected:
    void SetUp() override
    {
        if (!Server)
            GTEST_SKIP() << "no server: see tests/server/RunningTest.py";
    }
};

// Someone in a room. The handlers capture this, so a Player has to stay where it was built. They
// are added before Connect, so that no early event is missed.
struct Player
{
    explicit Player(TestGame& game)
        : account(SignInAsNewGuest(game))
    {
        client.onEvent.Add(this, [this](const RoomEvent& event) { events.push_back(event); });
        client.onDisconnected.Add(this, [this](RoomClient::Cause cause) { causes.push_back(cause); });
        client.onRooms.Add(this, [this](const std::vector<ListedRoom>& listed) { rooms = listed; });
        // True means that the attempt has begun. Whoever needs the connection waits for
        // GetIsConnected.
        EXPECT_TRUE(client.Connect(account.token, "Asha", { { "PAU", account.id } }));
    }

    Account                        account;
    RoomClient                     client;
    // Events add up, whereas rooms is replaced by each new listing.
    std::vector<RoomEvent>         events;
    std::vector<RoomClient::Cause> causes;
    std::vector<ListedRoom>        rooms;
};
}

TEST_F(OnServer, TwoPlayersMeetTalkAndOneComesBackAfterALostLine)
{
    TestGame   game({ .start = TestGame::Start::Manager, .server = Server });
    Player     first(game), second(game);
    // Serves both clients whatever the condition is about, since what one of them waits for may
    // depend on the other.
    const auto wait = [&](const std::function<bool()>& isDone) {
        return game.WaitFor([&] {
            first.client.Service();
            second.client.Service();
            return isDone();
        });
    };
    const auto isIn = [](const Player& player) { return player.client.GetState() == RoomClient::State::InRoom; };
    ASSERT_TRUE(wait([&] { return first.client.GetIsConnected() && second.client.GetIsConnected(); }));

    // The lobby is named after the new account's code, so rooms of other runs don't disturb the
    // count of one below.
    const std::string lobby = "Lobby" + first.account.code;
    second.client.WatchLobby(lobby);
    // The filter fits the very properties that elseCreate gives a new room. The first player finds
    // none and opens one; the second finds it by the same search.
    const RoomSearch search{ .lobby      = lobby,
                             .filter     = "C1 = \"true\" AND C3 = 4",
                             .elseCreate = RoomOptions{ .lobby            = lobby,
                                                        .properties       = { { "C1", "true" }, { "C3", 4 } },
                                                        .listedProperties = { "C1", "C3" } } };
    ASSERT_TRUE(first.client.JoinRandom(search));
    ASSERT_TRUE(wait([&] { return isIn(first) && second.rooms.size() == 1; }));
    EXPECT_TRUE(first.client.GetIsMaster());
    // A refusal tells what is played there. It says nothing of the next room.
    ASSERT_TRUE(second.client.Join(first.client.GetRoom().name, false, { { "C3", 5 } }));
    // The room was opened with C3 = 4 and the join asked for 5, so it is refused and the 4 comes
    // back.
    ASSERT_TRUE(wait([&] { return second.client.GetOtherMatch().Get<std::int32_t>("C3") == 4; }));
    ASSERT_TRUE(second.client.JoinRandom(search));
    ASSERT_TRUE(wait([&] { return isIn(second) && first.client.GetRoom().players.size() == 2; }));
    EXPECT_TRUE(second.client.GetOtherMatch().GetEntries().empty());
    EXPECT_FALSE(second.client.GetIsMaster());
    EXPECT_EQ(first.client.GetRoom().FindUser(second.account.id)->properties.Get<std::string>("PAU"), second.account.id);

    // The number 1 and the byte 1 are two keys, as in the chat's two formats.
    const Table payload{ { 1, "number" }, { std::uint8_t(1), "byte" } };
    ASSERT_TRUE(first.client.RaiseEvent(33, payload));
    ASSERT_TRUE(wait([&] { return !second.events.empty(); }));
    EXPECT_EQ(second.events[0].sender, first.client.GetRoom().ownNumber);
    // The comparison covers the types of the keys: if both had become the same number, one entry
    // would have replaced the other.
    EXPECT_EQ(std::get<Table>(second.events[0].payload), payload);
    EXPECT_TRUE(wait([&] { return first.client.GetRoundTripSeconds() > 0; }));

    // Noted before the line is cut, to find the same room again and to compare the number
    // afterwards.
    const std::string room   = second.client.GetRoom().name;
    const int         number = second.client.GetRoom().ownNumber;
    // Unlike one who leaves, a player whose line is lost keeps his place in the room and is marked
    // as absent.
    second.client.Disconnect();
    ASSERT_TRUE(wait([&] { return first.client.GetRoom().Find(number)->isAbsent; }));
    // Connects without properties this time, so the PAU that is checked at the end must have been
    // kept by the room.
    ASSERT_TRUE(second.client.Connect(second.account.token, "Asha", {}));
    ASSERT_TRUE(wait([&] { return second.client.GetIsConnected(); }));
    ASSERT_TRUE(second.client.Rejoin(room));
    ASSERT_TRUE(wait([&] { return isIn(second) && !first.client.GetRoom().Find(number)->isAbsent; }));
    EXPECT_EQ(second.client.GetRoom().ownNumber, number);
    EXPECT_EQ(second.client.GetRoom().FindUser(second.account.id)->properties.Get<std::string>("PAU"), second.account.id);
}

// A frame of a search, whose minutes pass in seconds. Its time stands still while the server thinks, or a busy machine would be taken
// for a server that doesn't answer.
void RunSearch(Player& player, MatchSearch& search)
{
    // What each frame counts for in the search, however long it really took.
    constexpr float SecondsOfAFrame = 0.1f;
    // Comes first, so that the state which is looked at next is the newest.
    player.client.Service();
    if (player.client.GetIsConnected() && player.client.GetState() != RoomClient::State::Joining)
        search.Update(SecondsOfAFrame);
}

// They first search among their own kind of team, then among the other.
TEST_F(OnServer, ADreamTeamAndAProTeamFindEachOther)
{
    using enum Defines::MatchType;
    TestGame    game({ .start = TestGame::Start::Manager, .server = Server });
    Player      dream(game), pro(game);
    MatchSearch dreamSearch(dream.client), proSearch(pro.client);
    dreamSearch.Start({ .type = RANKED_ULTIMATE_TEAM, .rank = 1 });
    proSearch.Start({ .type = RANKED_PRO_TEAM, .rank = 1 });
    // Both searches advance in the same wait and must be matched at the same time; one that has
    // given up would keep the condition false.
    EXPECT_TRUE(game.WaitFor([&] {
        RunSearch(dream, dreamSearch);
        RunSearch(pro, proSearch);
        return dreamSearch.GetState() == RankBasedMatchmakingState::MATCHED &&
               proSearch.GetState() == RankBasedMatchmakingState::MATCHED;
    }));
}

// Also the player who has left finds them again, even if the room was his own.
TEST_F(OnServer, PlayersWhoWaitAreFoundAfterOneOfThemHasLeft)
{
    TestGame    game({ .start = TestGame::Start::Manager, .server = Server });
    Player      leaving(game), staying(game);
    MatchSearch leavingSearch(leaving.client), stayingSearch(staying.client);
    // With 2 both are in the room and see each other. With 1 the one who left must be out, while
    // the other is still in and alone.
    const auto  wait = [&](std::size_t players) {
        return game.WaitFor([&] {
            RunSearch(leaving, leavingSearch);
            RunSearch(staying, stayingSearch);
            const auto isIn = [](const Player& player) { return player.client.GetState() == RoomClient::State::InRoom; };
            return isIn(leaving) == (players == 2) && isIn(staying) && staying.client.GetRoom().players.size() == players;
        });
    };
    // The first round has no room name, so the two meet by an open search. In the second the room
    // bears the code of the player who leaves, and he opens it himself.
    for (const std::string& room : { std::string(), leaving.account.code })
    {
        SCOPED_TRACE(room);
        const SearchTerms guest{ .type = Defines::MatchType::_2PVS2P, .maxPlayers = 4, .room = room };
        SearchTerms       host = guest;
        host.opensRoom         = !room.empty();
        leavingSearch.Start(host);
        stayingSearch.Start(guest);
        ASSERT_TRUE(wait(2));
        leavingSearch.Cancel();
        ASSERT_TRUE(wait(1));
        // The same terms as before, so in the second round he asks to open a room in which the
        // other is still waiting. He has to end up there with him.
        leavingSearch.Start(host);
        EXPECT_TRUE(wait(2));

        leavingSearch.Cancel();
        ASSERT_TRUE(wait(1));
        // Empties the room, so that the next round doesn't begin with players left over from this
        // one.
        staying.client.Leave();
    }
}

// The guest tries less and less often, but not only in the first half of his search.
TEST_F(OnServer, AFriendWhoOpensHisRoomLateIsFound)
{
    constexpr float LateSecondsLeft = 10;

    TestGame    game({ .start = TestGame::Start::Manager, .server = Server });
    Player      host(game), guest(game);
    MatchSearch hostSearch(host.client), guestSearch(guest.client);
    SearchTerms terms{ .type = Defines::MatchType::FRIENDLY, .room = host.account.code };
    const auto  search = [&](const std::function<bool()>& isDone) {
        return game.WaitFor([&] {
            RunSearch(host, hostSearch);
            RunSearch(guest, guestSearch);
            return isDone();
        });
    };
    guestSearch.Start(terms);
    // The guest searches alone until less than 10 seconds are left to him. The host's search is
    // updated too, but hasn't been started yet.
    ASSERT_TRUE(search([&] { return guestSearch.GetSecondsLeft() < LateSecondsLeft; }));
    // The guest's search began with the terms as they were, so from here on the change concerns
    // the host.
    terms.opensRoom = true;
    hostSearch.Start(terms);
    // A search also ends when its time has run out, so the state has to be looked at afterwards.
    ASSERT_TRUE(search([&] { return !guestSearch.GetIsSearching(); }));
    EXPECT_EQ(guestSearch.GetState(), RankBasedMatchmakingState::MATCHED);
}

TEST_F(OnServer, ProgressFollowsThePlayerAndIsNeverLostUnasked)
{
    using Outcome = CloudSave::Outcome;
    // Outlives the games. Each device has a folder of its own in it, so the first one finds its
    // old files when it is opened again.
    const TemporaryFolder folder;
    // Returned by pointer, so that a device can be shut down with reset before the next one
    // starts; they would otherwise meet in the same singletons.
    const auto            open = [&](const char* device) {
        return std::make_unique<TestGame>(
            TestGameOptions{ .start = TestGame::Start::Manager, .dataFolder = folder / device, .server = Server });
    };
    // Runs one step of CloudSave and waits for its outcome. If no answer comes, the result is
    // Failed, which none of the callers expects.
    const auto run = [](TestGame& game, void (CloudSave::*step)(CloudSave::Handler)) {
        std::optional<Outcome> outcome;
        (CloudSave::Instance().*step)([&](Outcome given) { outcome = given; });
        EXPECT_TRUE(game.WaitFor([&] { return outcome.has_value(); }));
        return outcome.value_or(Outcome::Failed);
    };
    // Saves the coins and lets three frames pass, so that the profile is written before the next
    // step builds on it.
    const auto earn = [](TestGame& game, int coins) {
        TestGame::GetWallet().Set(Wallet::Coins, coins);
        TestGame::GetManager().SaveUserProfileData();
        game.RunFrames(3);
    };
    // Loads the profile first, so it counts what is stored and not what the wallet happened to
    // hold.
    const auto countCoins = [](TestGame& game) {
        TestGame::GetManager().LoadUserProfileData();
        game.RunFrames(3);
        return TestGame::GetWallet().Get(Wallet::Coins);
    };
    std::string name;
    // Takes the name by reference, so that has to be set before the first call. The counter's
    // address serves as the key under which the handler is removed, before the variables it writes
    // to are gone.
    const auto  logIn = [&](TestGame& game, bool isNew) {
        AuthError error   = AuthError::None;
        int       answers = 0;
        AccountManager::OnLinkAccountProcessComplete.Add(&answers, [&](bool, AuthError given) { error = given, ++answers; });
        isNew ? AccountManager::Instance().Register(name, "long enough", LoginProcessType::LinkAccount)
               : AccountManager::Instance().LogIn(name, "long enough", LoginProcessType::LinkAccount);
        EXPECT_TRUE(game.WaitFor([&] { return answers == 1; }));
        AccountManager::OnLinkAccountProcessComplete.RemoveAll(&answers);
        return error;
    };

    // A guest plays, and then makes an account.
    auto first = open("first");
    // The code of a new guest makes the name new as well, so Register isn't refused because of an
    // earlier run.
    name       = "player" + SignInAsNewGuest(*first).code;
    earn(*first, 4321);
    ASSERT_EQ(logIn(*first, true), AuthError::None);
    ASSERT_EQ(run(*first, &CloudSave::UploadNow), Outcome::Done);
    // From here on the device has no way to the internet. The upload is accepted all the same, and
    // what was uploaded before must still be in the cloud for the second device.
    Network::Get().Pretend(Reachability::Local);
    EXPECT_TRUE(CloudBackup::UploadUserDataToCloud(false));
    // The condition can't come true, so this waits for the whole of its limit and its result
    // doesn't matter.
    first->WaitFor([] { return false; }, 300);
    first.reset();

    // On a second device, which has a progress of its own, the account's takes its place.
    auto second = open("second");
    SignInAsNewGuest(*second);
    // Differs from the 4321 in the cloud, so each check below can tell whose progress it sees.
    earn(*second, 7);
    // The account already belongs to the first device's guest, so this one can't be linked to it.
    // SignInAfterAll then goes over to that account.
    ASSERT_EQ(logIn(*second, false), AuthError::CredentialAlreadyInUse);
    bool isSignedIn = false;
    AccountManager::Instance().SignInAfterAll([&](bool is) { isSignedIn = is; });
    ASSERT_TRUE(second->WaitFor([&] { return isSignedIn; }));
    EXPECT_EQ(run(*second, &CloudSave::Synchronise), Outcome::Contested);
    EXPECT_EQ(countCoins(*second), 7) << "nothing moves before the player has chosen";
    ASSERT_EQ(run(*second, &CloudSave::TakeCloudProgress), Outcome::Done);
    EXPECT_EQ(countCoins(*second), 4321);
    earn(*second, 5000);
    // The cloud now has 5000, while the files of the first device still come from the time of the
    // 4321.
    ASSERT_EQ(run(*second, &CloudSave::UploadNow), Outcome::Done);
    second.reset();

    // Back on the first, the newest progress is there before the game asks for it.
    TestGame again({ .start = TestGame::Start::Engine, .dataFolder = folder / "first", .server = Server });
    // Start::Engine leaves the GameManager out, so the newer progress can be fetched before there
    // is anyone to load the profile. The manager is added by hand afterwards.
    ASSERT_EQ(run(again, &CloudSave::Synchronise), Outcome::Done);
    GameObject::Create("Manager").Add<GameManager>();
    EXPECT_EQ(countCoins(again), 5000);
}

TEST_F(OnServer, TheInHouseBackendKeepsADevicesValues)
{
    TestGame   game({ .start = TestGame::Start::Engine, .server = Server });
    // Turns a request with a callback into a call that waits. Without an answer it returns an
    // empty Response.
    const auto run = [&](const std::function<void(VyreX::Callback)>& request) {
        std::optional<VyreX::Response> answer;
        request([&](const VyreX::Response& response) { answer = response; });
        EXPECT_TRUE(game.WaitFor([&] { return answer.has_value(); }));
        return answer.value_or(VyreX::Response());
    };
    // The second time the device is already known to the backend, and that must succeed too.
    for (const char* time : { "first", "later" })
        EXPECT_TRUE(run([](VyreX::Callback onAnswer) { VyreX::AuthenticateDevice(std::move(onAnswer)); }).GetIsSuccess())
            << time;
    EXPECT_TRUE(run([](VyreX::Callback onAnswer) { VyreX::SaveData("bat", "{\"sweet\":3}", false, onAnswer); }).GetIsSuccess());
    // Looks for the value as a part of the answer, so other fields may stand around it.
    EXPECT_NE(
        run([](VyreX::Callback onAnswer) { VyreX::LoadDataAsync("bat", std::move(onAnswer)); }).JsonData.find("\"sweet\":3"),
        std::string::npos);
    EXPECT_TRUE(run([](VyreX::Callback onAnswer) { VyreX::FetchUserProfile("", true, std::move(onAnswer)); }).GetIsSuccess());
    EXPECT_TRUE(run([](VyreX::Callback onAnswer) { VyreX::SynchroniseServerTime(std::move(onAnswer)); }).GetIsSuccess());

    SignInAsNewGuest(game);
    const std::string account = Accounts::Instance().GetUser()->token;
    // Linking what is already linked must not count as an error.
    for (const char* time : { "linked", "linked again" })
        EXPECT_TRUE(run([&](VyreX::Callback onAnswer) { VyreX::ConnectSocialAccount(account, true, onAnswer); }).GetIsSuccess())
            << time;
}

TEST_F(OnServer, EnergySpentWithoutAServerIsReportedOnceItIsThere)
{
    // A tick is 100 nanoseconds: 3600 seconds times 10,000,000.
    constexpr std::int64_t TicksPerHour = 36'000'000'000;
    for (const int hoursAhead : { 0, 6, -6 })
    {
        SCOPED_TRACE(testing::Message() << "the device's clock is " << hoursAhead << " hours ahead");
        TestGame game({ .start = TestGame::Start::Engine, .server = Server });
        // Set before the sign-in, so that the energy is spent and reported by the wrong clock.
        Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + hoursAhead * TicksPerHour);
        SignInAsNewGuest(game);
        ChallengeEnergy& energy = ChallengeEnergy::Instance();
        // After the first 3 there are fewer than 3 left but at least 1, so the second change is
        // refused and the last one goes through. That makes 4 to report.
        ASSERT_TRUE(energy.Change(-3));
        EXPECT_FALSE(energy.Change(-3));
        ASSERT_TRUE(energy.Change(-1));
        // Noted before the server hears of anything, as the measure for the end.
        const std::int64_t full = energy.GetState().fullAt;
        EnergySync::Instance().Synchronise();
        EXPECT_TRUE(game.WaitFor([&] { return energy.GetState().unreportedChange == 0; }));
        // Nothing is left to report, so a second round must neither count the 4 again nor move the
        // time at which the energy is full.
        EnergySync::Instance().Synchronise();
        game.RunSeconds(1);
        EXPECT_NEAR(static_cast<double>(energy.GetState().fullAt), static_cast<double>(full), 60);
    }
}

TEST_F(OnServer, AnotherKeyThanThePinnedOneGetsNothing)
{
    // The address is what stands before the '#', so "abc#key" gives "abc". Without a '#' the whole
    // text is kept.
    const std::string address = std::string(Server).substr(0, std::string(Server).find('#'));
    if (!address.starts_with("https"))
        GTEST_SKIP() << "this server has no key";
    // The right address with another pin, so that nothing but the key can be the reason for the
    // refusal.
    TestGame game({ .start = TestGame::Start::Engine, .server = address + "#" + std::string(43, 'A') + "=" });
    Accounts::Instance().SignInAsGuest();
    // Empty until there is an answer, which tells a refusal from silence. Without an answer
    // value_or(true) makes the check below fail.
    std::optional<bool> isConnected;
    AccountManager::OnInitializationComplete.Add(&isConnected, [&](bool is) { isConnected = is; });
    AccountManager::Instance().Connect();
    EXPECT_TRUE(game.WaitFor([&] { return isConnected.has_value(); }));
    AccountManager::OnInitializationComplete.RemoveAll(&isConnected);
    EXPECT_FALSE(isConnected.value_or(true));

    RoomClient client;
    // Connect returns true even here, as the key is looked at later. The refusal shows while the
    // client is being served.
    ASSERT_TRUE(client.Connect("secret", "Asha", {}));
    EXPECT_TRUE(game.WaitFor([&] {
        client.Service();
        return client.GetState() == RoomClient::State::Disconnected;
    }));
}
