/*
 * Starts the whole game on a temporary folder and checks what a player meets on the way to the
 * menu: consent, the first match, reminders, signing out and forced updates. Several Game objects
 * in a row on one folder stand for closing and starting again, and inner blocks end one before the
 * next begins. Waiting means running frames until a condition holds, so conditions are polled many
 * times. The last two tests leave this path: one throws random input at the menu, the other walks
 * through permissions on a bare engine.
 */
#include "app/startup/PermissionController.h"
#include "core/settings/Release.h"
#include "engine/app/Application.h"
#include "engine/app/Engine.h"
#include "engine/device/Machine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "frontend/menu/HomePanelView.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "match/gameplay/GamePlayController.h"
#include "online/OnlineServices.h"
#include "online/accounts/AccountManager.h"
#include "setup/teams/MenuController.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/Accounts.h"
#include "user/remote/RemoteConfigHandler.h"

#include <atomic>
#include <gtest/gtest.h>
#include <random>

using namespace Orvel::UI;

namespace
{
// The whole game, without a window, from its first scene on.
class Game : public TestGame
{
public:
    explicit Game(const TemporaryFolder& data, const std::string& server = "off")
        : TestGame({ .start = Start::Engine, .frameSeconds = 0.02, .dataFolder = data.GetPath(), .server = server })
    {
        Scenes::Get().Load("FirstScene");
    }

    // Hides the method of the same name in TestGame, which the update test therefore calls by its
    // full name. With a condition that is never true it serves as a pause of full length.
    bool WaitFor(const std::function<bool()>& isTrue) { return RunUntil(isTrue, 12); }

    // The first start leads to a match, and PLAY to its set-up; this leaves both.
    static MainMenuStateMachine* FindMenu()
    {
        // Made for polling: it asks for the menu's scene as long as a match or its set-up is
        // there, and returns null until the menu exists.
        if (GamePlayController::Instance() || MenuController::Instance())
            GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
        return MainMenuStateMachine::Instance();
    }
    bool WaitForMenu()
    {
        return WaitFor([] {
            const MainMenuStateMachine* menu = FindMenu();
            // The menu exists before its home panel is the current screen, so both are awaited.
            return menu && menu->CheckIsCurrentState<HomePanelView>();
        });
    }
    static bool GetIsAsked() { return GetIsSeen("AgreeButton"); }
    static bool GetIsSeen(const char* name)
    {
        const GameObject* object = GameObject::Find(name);
        return object && object->GetIsActiveInScene();
    }
    // The object and its button must exist, so tests wait until it is seen before they press it.
    static void Press(const char* name) { GameObject::Find(name)->Get<Button>()->Press(); }
};

std::multiset<std::string> GetKeptObjects()
{
    // A multiset, because an object that is kept twice must count twice.
    std::multiset<std::string> names;
    for (const GameObject* object : Scenes::Get().GetKept().GetRoots())
        names.insert(object->GetName());
    return names;
}
}

TEST(Startup, AsksForConsentOnce)
{
    const TemporaryFolder data;
    std::string           name;
    {
        Game game(data);
        ASSERT_TRUE(game.WaitFor(&Game::GetIsAsked));
        // No user may be made before the player has agreed.
        EXPECT_FALSE(Accounts::Instance().GetUser());
        Game::Press("AgreeButton");
        ASSERT_TRUE(game.WaitForMenu());
        name = Accounts::Instance().GetUser()->name;
    }
    Game game(data);
    // Gathered at each poll up to the menu, since a question that came and went would be missed by
    // a single look at the end.
    bool isAsked = false;
    ASSERT_TRUE(game.WaitFor([&] {
        isAsked |= Game::GetIsAsked();
        return MainMenuStateMachine::Instance() != nullptr;
    }));
    EXPECT_FALSE(isAsked);
    EXPECT_EQ(Accounts::Instance().GetUser()->name, name);
}

TEST(Startup, TheFirstMatchComesAgainUntilThePlayerHasReachedTheMenu)
{
    const TemporaryFolder data;
    const auto            isInMatch = [] { return GamePlayController::Instance() != nullptr; };
    {
        // This game is closed in the match, before the menu was ever reached, so the next start
        // has to lead into the match again. The second game does reach the menu, and the third
        // must go there directly.
        Game game(data);
        ASSERT_TRUE(game.Play("tap AgreeButton"));
        ASSERT_TRUE(game.WaitFor(isInMatch));
    }
    {
        Game game(data);
        ASSERT_TRUE(game.WaitFor(isInMatch));
        EXPECT_TRUE(GuidedTour::isFTUEPlaying());
        ASSERT_TRUE(game.WaitForMenu());
        EXPECT_FALSE(GuidedTour::isFTUEPlaying());
    }
    Game game(data);
    // Waits for either outcome, so a wrong turn into the match fails at once instead of after the
    // full wait.
    ASSERT_TRUE(game.WaitFor([&] { return isInMatch() || MainMenuStateMachine::Instance(); }));
    EXPECT_FALSE(isInMatch());
}

TEST(Startup, AReminderComesAlsoAfterTheGameWasClosed)
{
    const TemporaryFolder data;
    {
        Game game(data);
        ASSERT_TRUE(game.Play("tap AgreeButton"));
        ASSERT_TRUE(game.WaitForMenu());
        // The game closes right after this, long before the 20 are over, so the next game can know
        // of the reminder only from the data folder.
        MobileNotificationManager::Instance().RemindLater(1, "A card pack is ready to open!", 20);
    }
    Game game(data);
    bool isReminded = false;
    MobileNotificationManager::LocalNotificationDelivered.Add(&game, [&](const PendingNotification&) { isReminded = true; });
    EXPECT_TRUE(game.RunUntil([&] { return isReminded; }, 60));
    // The event is static and outlives the test, while the listener refers to a local variable.
    MobileNotificationManager::LocalNotificationDelivered.RemoveAll(&game);
}

TEST(Startup, SigningOutLeadsRoundAgainAndLeavesNothingBehind)
{
    const TemporaryFolder data;
    Game                  game(data);
    ASSERT_TRUE(game.WaitFor(&Game::GetIsAsked));
    Game::Press("AgreeButton");
    ASSERT_TRUE(game.WaitForMenu());

    // The two rounds are compared with each other and not with the state before them, because the
    // first round may make objects that are rightly kept from then on. What grows from one round
    // to the next has been left behind.
    std::multiset<std::string> kept[2];
    for (std::multiset<std::string>& round : kept)
    {
        AccountManager::SignOutToLogin();
        ASSERT_TRUE(game.WaitFor([] { return Game::GetIsSeen("GuestButton"); }));
        EXPECT_FALSE(Accounts::Instance().GetUser());
        PopupBuilder::ForceHide();
        Game::Press("GuestButton");
        ASSERT_TRUE(game.WaitForMenu());
        // Runs the full waiting time, so that late objects have come or gone before they are
        // counted.
        game.WaitFor([] { return false; });
        round = GetKeptObjects();
    }
    EXPECT_EQ(kept[0], kept[1]);
}

TEST(Startup, AForcedUpdateShowsInTheMenuIfItComesLateAndAtOnceTheNextTime)
{
    // Atomic, because the server may run the handler on another thread while the test changes
    // them.
    std::atomic<bool>     isOutdated = false, isAway = false;
    const LocalServer     server([&](const std::string& request) -> std::optional<std::string> {
        if (isAway || !request.starts_with("GET /config"))
            return LocalServer::MakeAnswer("{}", "404 Not Found");
        // The value of ForceUpdate is itself JSON inside a JSON text, hence the escaped quotes.
        // For a version 1.2 it reads {"Versions":["1.2"]} once unpacked. Naming the running
        // version there is what forces the update.
        const std::string version = isOutdated ? Release::Load().version : "0";
        return LocalServer::MakeAnswer(R"({"keys":{"ForceUpdate":"{\"Versions\":[\")" + version + R"(\"]}"}})");
    });
    const TemporaryFolder data;
    {
        Game game(data, server.GetAddress());
        ASSERT_TRUE(game.WaitFor(&Game::GetIsAsked));
        Game::Press("AgreeButton");
        ASSERT_TRUE(game.WaitForMenu());
        // The answer changes when the menu is already open, and fetching it again by hand makes it
        // the late one.
        isOutdated = true;
        OnlineServices::Instance().AwaitAnswer();
        RemoteConfigHandler::Instance().FetchData();
        ASSERT_TRUE(game.TestGame::WaitFor(
            [] { return RemoteConfigHandler::Instance().JudgeVersion() == RemotConfigDataDownloadStatus::FORCE_UPDATE; }));
        EXPECT_TRUE(game.Play("wait UPDATE"));
    }
    {
        Game game(data, server.GetAddress());
        // At this start the server names the version from the beginning, so the popup has to come
        // before any menu is made.
        ASSERT_TRUE(game.TestGame::WaitFor(&PopupBuilder::IsPopupShown));
        EXPECT_TRUE(game.Play("wait UPDATE"));
        EXPECT_FALSE(MainMenuStateMachine::Instance());
    }
    // From here on each request gets a 404. The earlier verdict must not lock out a player who
    // can't reach the server.
    isAway = true;
    Game game(data, server.GetAddress());
    EXPECT_TRUE(game.TestGame::WaitFor([] { return MainMenuStateMachine::Instance() != nullptr; }))
        << "without a line he plays on";
}

// Whatever the player touches, there must always be one screen, and it must react.
TEST(Menu, SurvivesTenThousandFramesOfHaste)
{
    const TemporaryFolder data;
    Game                  game(data);
    ASSERT_TRUE(game.WaitFor(&Game::GetIsAsked));
    Game::Press("AgreeButton");
    ASSERT_TRUE(game.WaitForMenu());

    // The fixed seed gives the same numbers in each run, so a failure can be repeated. They are
    // cut down with % because the standard library's distributions may differ between platforms.
    std::mt19937 random(11);
    for (int frame = 0; frame < 10'000; ++frame)
    {
        // Fetched anew in each frame, as the haste may lead out of the menu and there may be none.
        StateMachine* menu = MainMenuStateMachine::Instance();
        const auto    draw = [&random](unsigned count) { return static_cast<float>(random() % count); };
        // 11 of the 24 numbers do something, and the other 13 leave the frame quiet. Presses and
        // releases are drawn apart from each other, so a key may go down twice or a pointer may
        // rise that was not down.
        switch (random() % 24)
        {
        case 0: Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, true }); break;
        case 1: Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, false }); break;
        case 2: Input::Get().Add(InputEvents::KeyChanged{ Key::Enter, random() % 2 == 0 }); break;
        case 3:
            if (menu)
                menu->Open(random() % 2 == 0 ? "HomePanelView" : "SettingView");
            break;
        case 4:
        case 5:
        case 6:
        case 7: Input::Get().Add(InputEvents::PointerDown{ 1, { draw(1920), draw(1080) } }); break;
        case 8:
        case 9:
        case 10: Input::Get().Add(InputEvents::PointerUp{ 1, { draw(1920), draw(1080) } }); break;
        default: break;
        }
        game.RunFrames();
    }

    // A pause for the player. If he has signed out, he signs in again.
    PopupBuilder::ForceHide();
    game.WaitFor([] { return false; });
    if (Game::GetIsSeen("GuestButton"))
        Game::Press("GuestButton");
    ASSERT_TRUE(game.WaitFor([] { return Game::FindMenu() != nullptr; }));
    game.WaitFor([] { return false; });

    // Exactly one screen may be active, and it must be the one that the machine calls current.
    // Full opacity and an inactive blocker show that no transition has stopped halfway.
    const MainMenuStateMachine& menu = *MainMenuStateMachine::Instance();
    std::vector<std::string>    active;
    for (const GameObject* child : menu.GetGameObject().GetChildren())
        if (child->GetIsActive() && child->Get<State>())
            active.push_back(child->GetName());
    EXPECT_EQ(active, std::vector{ menu.GetCurrentStateName() });
    EXPECT_EQ(menu.GetGameObject().FindPath(active.front())->Get<OpacityGroup>()->GetAlpha(), 1);
    EXPECT_FALSE(menu.GetGameObject().FindPath("BlockRaycaster")->GetIsActive());
}

TEST(Permissions, GoOnOnceTheSettingsGrantWhatWasRefused)
{
    constexpr const char* Notices = "android.permission.POST_NOTIFICATIONS";

    const TemporaryFolder content;
    ASSERT_TRUE(WriteFile(content / "Settings/PermissionData.json",
                          R"({ "permissionList": [{ "permission": "POST_NOTIFICATIONS", "isMust": true }] })"));
    // The temporary folder is the only resource folder, so the walk has a single permission to
    // settle, and that one is a must. The engine has to exist before the object is made.
    Engine                engine({ .resourceFolders = { content.GetPath() } });
    PermissionController& walk = GameObject::Create("Permissions").Add<PermissionController>();

    int settled = 0;
    // The permission starts as one to be asked for, and the asking is answered with a refusal. As
    // it is a must, the callback has to wait, and a popup comes instead.
    Machine::Get().Pretend(Notices, Permission::ShouldAsk, Permission::Denied);
    walk.CheckPermissions([&settled] { ++settled; });
    engine.RunFrame(0.02);
    EXPECT_EQ(settled, 0);
    EXPECT_TRUE(PopupBuilder::IsPopupShown());

    walk.GoTOSetting();
    // Plays the trip to the settings: the game loses the focus, the permission is granted
    // meanwhile, and the returning focus makes the walk look again. The callback must come exactly
    // once, without a further frame.
    Application::Get().SetHasFocus(false);
    Machine::Get().Pretend(Notices, Permission::Granted);
    Application::Get().SetHasFocus(true);
    EXPECT_EQ(settled, 1);
}
