/*
 * Opens the screens and overlays that the resources hold and checks that each one shows, comes to
 * rest, has a focus and can be left. FindScenes first reads the scene files as plans, without
 * loading them, to choose which scenes are worth a visit. FindScreens then asks the state machines
 * of the loaded scene for their screens, and OpenAndGoBack takes each of them through one visit.
 * Objects are held by handles throughout, because they may vanish whenever frames run.
 */
#include "core/defines/SceneDefines.h"
#include "engine/input/Input.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/ScenePlan.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "tests/TestGame.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/State.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"

namespace
{
using Orvel::UI::MainMenuStateMachine;
using Orvel::UI::State;
using Orvel::UI::StateMachine;

// Opens every screen. It finds them by itself, so new screens need no line here. Each is opened for a new player, without
// anything chosen before, and must not log an error. A scene is only loaded again after a screen has left it.
class EveryScreen : public GameTest
{
protected:
    EveryScreen()
        : GameTest({ .frameSeconds = 0.1 })
    {}

    // The same reader serves the scene itself and, as findText, the scenes it refers to. Only
    // texts are read, which is much cheaper than loading. Problems found on the way are dropped,
    // since baking reports them.
    static ScenePlan PlanWithoutAssets(const std::string& path)
    {
        const auto read = [](const std::string& file) {
            const std::optional<Bytes> bytes = Resources::Get().ReadBytes(file + ".scene");
            return bytes ? SceneText::Read(AsText(*bytes), file) : nullptr;
        };
        TextProblems reportedByTheBaker;
        return MakeScenePlan(read(path), { .findText = read }, reportedByTheBaker);
    }

    // An object counts as a screen if one of its components is a State or derived from it. The
    // search goes on below screens, too, and the set keeps a repeated name once.
    static void AddScreenNames(const std::vector<ScenePlan::ObjectPlan>& objects, std::set<std::string>& names)
    {
        const auto isScreen = [](const ScenePlan::ComponentPlan& one) { return one.type->GetIsA(Type::Of<State>()); };
        for (const ScenePlan::ObjectPlan& object : objects)
        {
            if (std::ranges::any_of(object.components, isScreen))
                names.insert(object.name);
            AddScreenNames(object.children, names);
        }
    }

    // Loading a match takes seconds, so a developers' scene only counts if it has a screen that the game's own scenes lack.
    static std::vector<std::string> FindScenes()
    {
        std::vector<std::string> scenes;
        std::set<std::string>    known;
        // The game's own scenes come first, so that all their screens are known before a
        // developers' scene is judged.
        for (const bool isOfTheGame : { true, false })
            for (const std::string& file : Resources::Get().GetPathsIn("scenes", ".scene"))
            {
                const std::string scene = std::filesystem::path(file).stem();
                if (isOfTheGame != (std::ranges::count(Defines::SceneNames, scene) > 0))
                    continue;
                std::set<std::string> own;
                AddScreenNames(PlanWithoutAssets("scenes/" + scene).objects, own);
                // A scene of the game needs one screen, a developers' scene one that is not known
                // yet. With A and B known, a scene with just B is left out and one with B and C is
                // kept. A scene without screens is left out as well, because an empty set is
                // included in every other.
                if (isOfTheGame ? !own.empty() : !std::ranges::includes(known, own))
                    scenes.push_back(scene);
                // Has to follow the check, or each scene would find its own screens known already.
                // It also keeps a later developers' scene from bringing the same screens again.
                known.merge(own);
            }
        return scenes;
    }

    // The main menu makes its screens when they are first opened.
    static void MakeAllScreens(StateMachine& machine)
    {
        machine.InitializeStateMachine();
        // The name of a file is taken as the name of a type. Files that match no type, or one that
        // is no State, are passed over.
        for (const std::string& file : Resources::Get().GetPathsIn("UI/Menu", ".scene"))
            if (const Type* type = Type::Find(std::filesystem::path(file).stem().string());
                type && type->GetIsA(Type::Of<State>()))
                machine.GetScreen(type->GetName());
    }

    // By the names of their objects.
    static std::map<std::string, Handle<GameObject>> FindScreens()
    {
        // Comes before the search, which sees only the screens that exist by then.
        for (MainMenuStateMachine* menu : GameObject::FindAll<MainMenuStateMachine>())
            MakeAllScreens(*menu);
        std::map<std::string, Handle<GameObject>> screens;
        // Only direct children of a machine count. If two machines have children of the same name,
        // the one found later stays in the map.
        for (const StateMachine* machine : GameObject::FindAll<StateMachine>())
            for (GameObject* child : machine->GetGameObject().GetChildren())
                if (child->Get<State>())
                    screens[child->GetName()] = child;
        return screens;
    }

    // True once the machine takes input again, or is gone.
    bool Settle(const Handle<StateMachine>& machine)
    {
        // An opening that was just asked for gets two frames to begin. Without them the blocker
        // might still be inactive, and the wait would end before the movement has started.
        RunFrames(2);
        return RunUntil(
            [&machine] { return !machine || !machine.Get()->GetGameObject().FindPath("BlockRaycaster")->GetIsActive(); });
    }

    // Otherwise Enter and a gamepad's A do nothing on it.
    static void ExpectFocus(const GameObject& screen)
    {
        if (screen.GetName() == "InGameState" || screen.GetName() == "MuseumMenu")
            return;  // keys are for playing and walking
        // A control counts if it takes input and a hit at its centre lands on it, so one that lies
        // under something else does not call for a focus.
        const auto isSeen = [](const Control* control) {
            const GameObject* hit = Ui::Get().FindHit(control->GetRect().GetCenterInWorld());
            return control->GetTakesInput() && hit && hit->GetIsBelow(control->GetGameObject());
        };
        const std::vector<Control*> controls = screen.GetAllBelow<Control>();
        const Control*              focused  = Ui::Get().focus.Get();
        EXPECT_TRUE((focused && focused->GetTakesInput()) || std::ranges::none_of(controls, isSeen))
            << "Nothing on it has the focus.";
    }

    void PressBack()
    {
        // Frames run after the press and again after the release, so the game sees two separate
        // changes, as from a real key.
        for (const bool isDown : { true, false })
        {
            Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, isDown });
            RunFrames();
        }
    }

    // False, without opening anything, if going back from the last screen has left the scene.
    bool OpenAndGoBack(GameObject& screen)
    {
        // The screen's parent must have the state machine, which holds for whatever FindScreens
        // returns. Both are kept as handles, as going back may unload the scene together with
        // them.
        const Handle<StateMachine> machine = screen.GetParent()->Get<StateMachine>();
        const Handle<GameObject>   opened  = &screen;
        machine.Get()->InitializeStateMachine();
        EXPECT_TRUE(Settle(machine));
        if (!machine)
            return false;
        const bool wasOpen = screen.GetIsActive();

        // A screen that was open already counts as shown. Otherwise it is enough that it was
        // active at one announcement, so a screen that leads on to another at once passes as well.
        bool isShown = wasOpen;
        StateMachine::onShowScreen.Add(&isShown, [&](const std::string&) { isShown |= opened && opened.Get()->GetIsActive(); });
        machine.Get()->Open(screen.GetName());
        EXPECT_TRUE(Settle(machine)) << "It never stops moving.";
        // The listener refers to local variables and has to be gone before this method returns.
        StateMachine::onShowScreen.RemoveAll(&isShown);
        EXPECT_TRUE(isShown);
        RunFrames();
        if (opened && opened.Get()->GetIsActive())
            ExpectFocus(*opened.Get());

        // If the back key asks a question or does nothing, this uses the machine's own way back.
        PressBack();
        Orvel::UI::PopupBuilder::ForceHide();
        EXPECT_TRUE(Settle(machine));
        const auto isStillOpen = [&] {
            return machine && opened && machine.Get()->CurrentState() == opened.Get()->Get<State>();
        };
        // The first screen of a machine has no previous state, so it may stay open without being
        // at fault.
        if (!isStillOpen() || !machine.Get()->GetPreviousState())
            return true;
        machine.Get()->OnClickBack();
        EXPECT_TRUE(Settle(machine));
        EXPECT_FALSE(isStillOpen()) << "There is no way back from it.";
        return true;
    }
};
}

TEST_F(EveryScreen, OfEverySceneOpensAndGoesBack)
{
    // Counted so that the test can't pass by finding no scenes or screens.
    int opened = 0;
    for (const std::string& scene : FindScenes())
    {
        SCOPED_TRACE(scene);
        Restart();
        LoadScene(scene);
        // The list is made once and serves for its names. Name and screen are copies, so the
        // handle can be replaced inside the loop.
        for (auto [name, screen] : FindScreens())
        {
            SCOPED_TRACE(name);
            // The handle is looked up anew, because an earlier screen may have had the scene
            // loaded again. If the screen is missing, or the last way back has left the scene, it
            // gets one more try in a fresh scene, and there it must work.
            if (screen = FindScreens()[name]; !screen || !OpenAndGoBack(*screen.Get()))
            {
                Restart();
                LoadScene(scene);
                screen = FindScreens()[name];
                ASSERT_TRUE(screen);
                ASSERT_TRUE(OpenAndGoBack(*screen.Get()));
            }
            ++opened;
        }
    }
    EXPECT_GT(opened, 0);
}

TEST_F(EveryScreen, ThatLiesOverOthersShowsAndHides)
{
    LoadScene("Main_Menu");
    for (const std::string& file : Resources::Get().GetPathsIn("UI/Resuable", ".scene"))
    {
        const std::string name = std::filesystem::path(file).stem();
        const Type*       type = Type::Find(name);
        if (!type || !type->GetIsA(Type::Of<AbstractResuableUI>()))
            continue;

        SCOPED_TRACE(name);
        const Handle<AbstractResuableUI> overlay = ResuableUIContainer::Show(name);
        ASSERT_TRUE(overlay);
        RunSeconds(0.5);
        // An overlay that is hit in the very corner is taken to cover the whole menu. It then has
        // to deal with the back key itself, since a popup would mean that the menu underneath has
        // received the key and asks its question.
        if (const GameObject* hit = Ui::Get().FindHit({ 4, 4 });
            overlay && hit && hit->GetIsBelow(overlay.Get()->GetGameObject()))
        {
            PressBack();
            EXPECT_FALSE(Orvel::UI::PopupBuilder::IsPopupShown()) << "It covers the menu, but not from the back key.";
            Orvel::UI::PopupBuilder::ForceHide();
        }
        if (overlay)
            ResuableUIContainer::Hide(*overlay.Get());
        // Hiding may destroy the overlay or merely switch it off, and either will do.
        EXPECT_TRUE(RunUntil([&overlay] { return !overlay || !overlay.Get()->GetGameObject().GetIsActiveInScene(); }));
    }
}
