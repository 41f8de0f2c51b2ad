/*
 * Runs a state machine of screens, along with popups and overlays, on simulated time and presses
 * them as a player would. The fixture builds five screens with buttons that open one another, and
 * only then starts the machine. Traced screens write their callbacks into a shared diary with the
 * time, which shows the order of a change. For the state at rest, FindFault looks at the objects
 * themselves: one screen active, and that one current, reachable and in place.
 */
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Ui.h"
#include "tests/TestGame.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/FirstFocus.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <random>

using namespace Orvel::UI;

namespace
{
using Diary = std::vector<std::string>;
// Shared by the screens, the machine and the tests. It outlives each fixture, so the fixture's
// constructor empties it.
Diary s_Diary;

// Takes real seconds, not game time, and rounds them to a tenth, so that the expected diaries
// needn't match to the frame.
void Note(const std::string& event)
{
    s_Diary.push_back(fmt::format("{:.1f} {}", Clock::Get().GetRealSeconds(), event));
}

bool GetIsBlocked(const Component& machine)
{
    return machine.GetGameObject().FindPath("BlockRaycaster")->GetIsActive();
}

// Writes down what happens to it.
class TracedScreen : public AnimatableState
{
    REFLECTED(TracedScreen);

protected:
    // GetType gives the class of the actual screen, so this one base writes "ScreenA" or "ScreenB"
    // without the subclasses doing anything.
    void OnShow() override { Note(GetType().GetName() + " OnShow"); }
    void OnHide() override
    {
        // The machine comes as an interface, so the cast crosses over to its component side. As a
        // cast to a reference, it throws on a mismatch instead of yielding null.
        const bool isBlocked = GetIsBlocked(dynamic_cast<const Component&>(*GetStateMachine()));
        Note(GetType().GetName() + (isBlocked ? " OnHide, blocked" : " OnHide"));
    }
    void OnRevealAnimationStart() override { Note(GetType().GetName() + " comes"); }
    void OnRevealAnimationFinish() override { Note(GetType().GetName() + " is there"); }
    void OnHideAnimationStart() override { Note(GetType().GetName() + " goes"); }
    void OnHideAnimationFinish() override
    {
        Note(GetType().GetName() + (GetGameObject().GetIsActive() ? " is still active" : " is gone"));
    }
};

// This class and the next three add nothing but a type of their own: the machine picks screens by
// type, and AddScreen finds the type by its name.
class ScreenA : public TracedScreen
{
    REFLECTED(ScreenA);
};
class ScreenB : public TracedScreen
{
    REFLECTED(ScreenB);
};
class ScreenC : public TracedScreen
{
    REFLECTED(ScreenC);
};
class ScreenD : public TracedScreen
{
    REFLECTED(ScreenD);
};
// Derives from State directly and so has no animation. GetIsMoving doesn't look at it, and it
// writes nothing into the diary.
class QuickScreen : public State
{
    REFLECTED(QuickScreen);
};

class TestMachine : public StateMachine
{
    REFLECTED(TestMachine);

public:
    void OnSwitched(const Handle<IUIState>& state)
    {
        // Notes whether the new screen's object is active at the moment it becomes current. In the
        // first test it isn't yet, as the old screen is still leaving.
        const GameObject& screen = dynamic_cast<const Component&>(*state.Get()).GetGameObject();
        Note(GetCurrentStateName() + (screen.GetIsActive() ? " is current, active" : " is current"));
    }
    void OnShown(const std::string& name) { Note(name + " is shown"); }

    // Counts how often going back led out of the machine. The override does nothing else, so the
    // current screen stays.
    int exits = 0;

protected:
    void OnExitStateMachine() override { ++exits; }
};

class TestOverlay : public AbstractAnimatableResuableUI
{
    REFLECTED(TestOverlay);

public:
    TestOverlay() { m_ListenToHardwareBack = true; }

protected:
    void OnHardwareBackClick() override { Close(); }
};

class GameScreens : public GameTest
{
protected:
    GameScreens()
        : GameTest({ .start = Start::Manager })
    {
        s_Diary.clear();

        GameObject& canvas = GameObject::Create("Canvas");
        canvas.Add<Canvas>();
        m_Machine = &canvas.Add<TestMachine>();
        for (const char* name : { "ScreenA", "ScreenB", "ScreenC", "ScreenD", "QuickScreen" })
            AddScreen(name, canvas);
        m_Machine->InitializeStateMachine();
    }

    // With a back button, and a button for each screen.
    void AddScreen(const std::string& name, GameObject& canvas)
    {
        GameObject& screen = GameObject::Create(name, &canvas);
        UiRect::Of(screen).FillParent();
        AddButton("BackBtn", screen, { 0, 400 });
        // The five buttons stand at 200, 100, 0, -100 and -200. Being 80 high, they leave gaps of
        // 20, and the third, for ScreenC, lies in the middle of the screen.
        float y = 200;
        for (const char* target : { "ScreenA", "ScreenB", "ScreenC", "ScreenD", "QuickScreen" })
        {
            Button& button = AddButton(target, screen, { 0, y });
            // The target is copied as a pointer to a string literal, which lives as long as the
            // program, so the handler can use it after the loop has ended.
            button.onClick.Add(button, [this, target] { m_Machine->Open(target); });
            y -= 100;
        }
        Component&   state = *screen.Add(*Type::Find(name));
        // The field is set through reflection, found by its name. The cast to void* gives the
        // address of the whole object, whichever base the reference points to. Child 0 is the back
        // button only because it was added before the others.
        const Field* field = state.GetType().FindField("backBtn");
        field->type->GetReference().set(field->In(dynamic_cast<void*>(&state)), screen.GetChild(0)->Get<Button>());
    }

    static Button& AddButton(const std::string& name, GameObject& parent, Vector2 place)
    {
        GameObject& object = GameObject::Create(name, &parent);
        object.Add<Image>();
        UiRect::Of(object).SetSize({ 400, 80 });
        UiRect::Of(object).SetPosition(place);
        return object.Add<Button>();
    }

    void Tap(Vector2 pixel)
    {
        Input::Get().Add(InputEvents::PointerDown{ 1, pixel });
        RunFrames(1);
        Input::Get().Add(InputEvents::PointerUp{ 1, pixel });
        RunFrames(1);
    }
    void Tap(const char* words)
    {
        const std::optional<Ui::Found> found = Ui::Get().Find(words);
        // A failed ASSERT leaves only this helper: the test that called it goes on.
        ASSERT_TRUE(found) << words;
        Tap(found->pixel);
    }
    void PressBack()
    {
        for (const bool isDown : { true, false })
        {
            Input::Get().Add(InputEvents::KeyChanged{ Key::Escape, isDown });
            RunFrames(1);
        }
    }

    bool GetIsMoving() const
    {
        return std::ranges::any_of(m_Machine->GetGameObject().GetAllBelow<AnimatableState>(true),
                                   [](const AnimatableState* screen) { return screen->isAnimating; });
    }

    // What is wrong with the screens while nothing moves. Empty if all is well.
    std::string FindFault() const
    {
        // The names of all active screens are joined, so a single comparison finds none, a wrong
        // one or several: with A and B both active, "ScreenAScreenB" matches no current name.
        std::string active;
        for (const GameObject* child : m_Machine->GetGameObject().GetChildren())
            if (child->GetIsActive() && child->Get<State>())
                active += child->GetName();
        if (active.empty() || active != m_Machine->GetCurrentStateName())
            return "active: " + active + ", current: " + m_Machine->GetCurrentStateName();
        if (GetIsBlocked(*m_Machine))
            return active + " can't be touched";

        const GameObject&   screen = *m_Machine->GetGameObject().FindPath(active);
        // A screen may have no such group, and then there is no opacity to check.
        const OpacityGroup* group  = screen.Get<OpacityGroup>();
        if (group && (group->GetAlpha() < 1 || !group->GetTakesInput()))
            return active + " can't be seen or used";
        if (UiRect::Of(const_cast<GameObject&>(screen)).GetPosition() != Vector2(0) ||
            screen.GetTransform().GetLocalScale() != Vector3(1))
            return active + " is out of place";
        return "";
    }

    TestMachine* m_Machine = nullptr;
};
}

REFLECT(TracedScreen)
{
    Base<AnimatableState>();
}
REFLECT(ScreenA)
{
    Base<TracedScreen>();
}
REFLECT(ScreenB)
{
    Base<TracedScreen>();
}
REFLECT(ScreenC)
{
    Base<TracedScreen>();
}
REFLECT(ScreenD)
{
    Base<TracedScreen>();
}
REFLECT(QuickScreen)
{
    Base<State>();
}
REFLECT(TestMachine)
{
    Base<StateMachine>();
}
REFLECT(TestOverlay)
{
    Base<AbstractAnimatableResuableUI>();
}

TEST_F(GameScreens, OneGoesBeforeTheNextComes)
{
    m_Machine->SwitchState<ScreenA>();
    RunSeconds(2);
    // The arrival of ScreenA is over by now. Emptying the diary and subscribing only afterwards
    // leaves just the next switch in it.
    s_Diary.clear();
    m_Machine->stateChangeObservable().Subscribe(m_Machine, &TestMachine::OnSwitched);
    StateMachine::onShowScreen.Add(m_Machine, &TestMachine::OnShown);

    EXPECT_EQ(m_Machine->SwitchState<ScreenB>(), m_Machine->GetStateOfType<ScreenB>());
    RunSeconds(4);
    // Leaving and coming take 1.5 s each, one after the other. ScreenB is current and has had its
    // OnShow at 2.0 already, but its animation waits until ScreenA is gone at 3.5. The blocker is
    // up before ScreenA hears of being hidden.
    EXPECT_EQ(s_Diary, (Diary{
                           "2.0 ScreenA goes",
                           "2.0 ScreenA OnHide, blocked",
                           "2.0 ScreenB is current",
                           "2.0 ScreenB OnShow",
                           "2.0 ScreenB is shown",
                           "3.5 ScreenA is gone",
                           "3.5 ScreenB comes",
                           "5.0 ScreenB is there",
                       }));
    EXPECT_EQ(FindFault(), "");
}

TEST_F(GameScreens, NobodyPressesWhatMoves)
{
    m_Machine->SwitchState<ScreenA>();
    RunFrames(10);
    EXPECT_EQ(Ui::Get().FindHit({ 960, 540 })->GetName(), "BlockRaycaster");
    RunSeconds(2);
    EXPECT_NE(Ui::Get().FindHit({ 960, 540 })->GetName(), "BlockRaycaster");
}

TEST_F(GameScreens, BackRetracesTheWay)
{
    const auto open = [&](std::initializer_list<const char*> screens) {
        for (const char* screen : screens)
        {
            m_Machine->Open(screen);
            // A switch takes about 3 s, so each one is finished before the next begins.
            RunSeconds(4);
        }
    };
    open({ "ScreenA", "ScreenB", "ScreenC", "ScreenA" });  // A was left before B: the way now leads from C to A
    EXPECT_EQ(m_Machine->GetPreviousState(), m_Machine->GetStateOfType<ScreenC>());
    m_Machine->OnClickBack();
    RunSeconds(4);
    EXPECT_EQ(m_Machine->GetCurrentStateName(), "ScreenC");
    EXPECT_EQ(m_Machine->exits, 0);
    // C was reached from B, yet going back from it doesn't lead there: it calls for the exit, and
    // C stays current.
    m_Machine->OnClickBack();
    EXPECT_EQ(m_Machine->exits, 1);
    EXPECT_EQ(m_Machine->GetCurrentStateName(), "ScreenC");
}

TEST_F(GameScreens, KeysGoOnWhereTheyWereWhenAScreenIsOpenedAgain)
{
    const GameObject& first  = m_Machine->GetStateOfType<ScreenA>()->GetGameObject();
    const GameObject& second = m_Machine->GetStateOfType<ScreenC>()->GetGameObject();
    // The path starts at the screen, so this is the button named ScreenB on it and not the screen
    // of that name.
    first.FindPath("ScreenB")->Add<FirstFocus>();
    second.FindPath("ScreenB")->Add<FirstFocus>();
    m_Machine->Open("ScreenA");
    RunSeconds(4);
    EXPECT_EQ(Ui::Get().focus.Get()->GetGameObject().GetName(), "ScreenB");
    Tap("ScreenC");
    RunSeconds(4);
    Tap("ScreenA");
    RunSeconds(4);
    EXPECT_EQ(Ui::Get().focus.Get(), first.FindPath("ScreenC")->Get<Button>());

    // A question led on from there, and its button is gone.
    PopupBuilder::Reset().SetTitle("Enter?").SetButton("Yes", [this] { m_Machine->Open("ScreenB"); }).Show();
    RunSeconds(2);
    Tap("Yes");
    RunSeconds(4);
    m_Machine->OnClickBack();
    RunSeconds(4);
    EXPECT_EQ(Ui::Get().focus.Get(), first.FindPath("ScreenC")->Get<Button>());

    // But not on the button that led back.
    Tap("ScreenC");
    RunSeconds(4);
    // ScreenC was last left by its ScreenA button, which leads to where the player has just come
    // from. Focus therefore starts at the button marked with FirstFocus.
    EXPECT_EQ(Ui::Get().focus.Get(), second.FindPath("ScreenB")->Get<Button>());
}

// However quickly a player presses, there must be one screen at the end, and it must react.
TEST_F(GameScreens, SurviveTenThousandFramesOfHaste)
{
    for (AnimatableState* screen : m_Machine->GetGameObject().GetAllBelow<AnimatableState>(true))
    {
        // ScreenD keeps another transition than the rest and a reveal speed of its own, so that
        // unlike animations cut into each other.
        screen->IsLeftRightTransitionEnable = screen->GetType().GetName() != "ScreenD";
        screen->SetTransitionLeftToRight();
    }
    m_Machine->GetStateOfType<ScreenD>()->revealSpeed = 0.3f;
    m_Machine->SwitchState<ScreenA>();

    // A fixed seed, and raw numbers instead of a distribution, give the same presses in every run
    // and with every standard library.
    std::mt19937 random(7);
    int          calmFrames = 0;
    bool         wasMoving  = true;
    // Of each 400 rounds, 150 are hasty and 250 calm. A hasty round draws 0 to 39, and from 10 on
    // it does nothing, so 40 stands for the calm ones. Taps and the back key run two frames of
    // their own, hence a round can be longer than a frame.
    for (int frame = 0; frame < 10000; ++frame)
    {
        // Sometimes the player pauses.
        const int choice = frame % 400 < 150 ? static_cast<int>(random() % 40) : 40;
        // The taps fall at heights from 340 to 840 in steps of 100, which is -200 to 300 from the
        // middle at 540: the five screen buttons, and one row between them and the back button.
        if (choice < 6)
            Tap(Vector2(960, 640 + 100.0f * static_cast<float>(random() % 6) - 300));
        else if (choice < 8)
            PressBack();
        else if (choice == 8)
            m_Machine->SwitchState<QuickScreen>();
        else if (choice == 9)
            m_Machine->SwitchState<ScreenD>();
        RunFrames(1);
        // The queue notices one frame later that the last animation has ended.
        if (std::exchange(wasMoving, GetIsMoving()) || wasMoving)
            continue;
        // Reached only if nothing moved in this round or the last: exchange returns the old value
        // and stores the new one, which the right side then reads.
        ++calmFrames;
        ASSERT_EQ(FindFault(), "") << "frame " << frame;
    }
    // Without this the test could pass with hardly a round checked.
    EXPECT_GT(calmFrames, 1000);
    RunSeconds(60);
    EXPECT_FALSE(GetIsMoving());
    EXPECT_EQ(FindFault(), "");
}

TEST_F(GameScreens, HidingAllOfThemForgetsNone)
{
    m_Machine->SwitchState<ScreenA>();
    RunSeconds(2);
    // ScreenA is on its way out when ScreenB is asked for, and must not be left half hidden beside
    // it.
    m_Machine->HideAllStates();
    m_Machine->SwitchState<ScreenB>();
    RunSeconds(6);
    EXPECT_EQ(FindFault(), "");
}

TEST_F(GameScreens, APopupWorksWhileTimeStandsStill)
{
    GameSpeed::Get().SetTimeScale(0);
    PopupBuilder::Reset().SetTitle("Exit").SetDescription("Do you want to quit?").SetButton("Yes").SetButton("No").Show();
    RunSeconds(2);
    EXPECT_TRUE(PopupBuilder::IsPopupShown());
    Tap("NO");
    RunSeconds(2);
    EXPECT_FALSE(PopupBuilder::IsPopupShown());
}

TEST_F(GameScreens, KeysBeginOnTheSafeAnswerWhereverItStands)
{
    bool hasForfeited = false;
    PopupBuilder::Reset().SetTitle("Forfeit").SetSafeButton("No").SetButton("Yes", [&] { hasForfeited = true; }).Show();
    RunSeconds(2);
    // No key has moved the focus, so Enter presses what the popup chose itself. Either answer
    // would close it, and only the flag tells which one was given.
    Input::Get().Add(InputEvents::KeyChanged{ Key::Enter, true });
    RunSeconds(2);
    EXPECT_FALSE(PopupBuilder::IsPopupShown());
    EXPECT_FALSE(hasForfeited);
}

TEST_F(GameScreens, ADoubleTapAnswersOnceAndTheNextPopupStays)
{
    int answers = 0;
    PopupBuilder::Reset()
        .SetTitle("Buy")
        .SetButton("Yes",
                   [&] {
                       ++answers;
                       PopupBuilder::Reset().SetTitle("Thank you").SetButton("Ok").Show();
                   })
        .Show();
    RunSeconds(2);
    const std::optional<Ui::Found> yes = Ui::Get().Find("YES");
    ASSERT_TRUE(yes);
    Tap(yes->pixel);
    // The second tap comes while the first popup is giving way to the next. It must neither answer
    // again nor press anything in the new one, hence the stored pixel instead of another search.
    Tap(yes->pixel);
    RunSeconds(5);
    EXPECT_EQ(answers, 1);
    EXPECT_TRUE(Ui::Get().Find("THANK YOU"));
    Tap("OK");
    RunSeconds(2);
    EXPECT_FALSE(PopupBuilder::IsPopupShown());
}

TEST_F(GameScreens, WhoeverPressesOnAndOnDoesNotAnswerWhatOpensMeanwhile)
{
    int                   answers = 0;
    // Each "Yes" asks the same question again, so there is always a next popup that a stray press
    // could answer.
    std::function<void()> ask     = [&] {
        PopupBuilder::Reset().SetTitle("Pay").SetButton("Yes", [&] { ++answers, ask(); }).Show();
    };
    ask();
    RunSeconds(2);
    const std::optional<Ui::Found> yes = Ui::Get().Find("YES");
    ASSERT_TRUE(yes);
    const auto pressOnAndOn = [&](const auto& press) {
        for (const float secondsBetween : { 0.13f, 0.3f })
        {
            // With 0.13 s between them this makes 7 presses, with 0.3 s it makes 3, yet each burst
            // may answer only once. The two bursts of taps give 2 answers, and those of the key
            // bring it to 4.
            for (float seconds = 0; seconds < 0.8f; seconds += secondsBetween)
            {
                press();
                RunSeconds(secondsBetween);
            }
            RunSeconds(2);
        }
    };
    pressOnAndOn([&] { Tap(yes->pixel); });
    EXPECT_EQ(answers, 2);
    pressOnAndOn([&] {
        for (const bool isDown : { true, false })
        {
            Input::Get().Add(InputEvents::KeyChanged{ Key::Enter, isDown });
            RunFrames(1);
        }
    });
    EXPECT_EQ(answers, 4);
}

TEST_F(GameScreens, AnOverlayShownAgainAtOnceStays)
{
    const TestOverlay* overlay = ResuableUIContainer::Show<TestOverlay>();
    RunSeconds(2);
    ResuableUIContainer::Hide<TestOverlay>();
    // Three frames in, the overlay is still being hidden. Showing it now must call that off, or it
    // would vanish later although it was asked for.
    RunFrames(3);
    EXPECT_EQ(ResuableUIContainer::Show<TestOverlay>(), overlay);
    RunSeconds(5);
    EXPECT_TRUE(overlay->GetGameObject().GetIsActiveInScene());
    EXPECT_EQ(overlay->GetComponent<OpacityGroup>()->GetAlpha(), 1);
    ResuableUIContainer::Hide<TestOverlay>();
    RunSeconds(2);
    EXPECT_FALSE(overlay->GetGameObject().GetIsActiveInScene());
}

TEST_F(GameScreens, EachBackPressClosesOneLevel)
{
    m_Machine->SwitchState<ScreenA>();
    RunSeconds(4);
    m_Machine->SwitchState<ScreenB>();
    RunSeconds(4);
    ResuableUIContainer::Show<TestOverlay>();
    PopupBuilder::Reset().SetTitle("Exit").Show();
    const auto countLevels = [&] {
        return int{ PopupBuilder::IsPopupShown() } + int{ ResuableUIContainer::GetIsShown<TestOverlay>() } +
               int{ m_Machine->GetCurrentStateName() == "ScreenB" };
    };
    RunSeconds(2);
    // The count goes 3, 2, 1, 0 as the popup, the overlay and ScreenB go, one for each press.
    // ScreenB counts as a level because ScreenA lies behind it.
    for (int levels = 3; levels > 0; --levels)
    {
        EXPECT_EQ(countLevels(), levels);
        PressBack();
        RunSeconds(4);
    }
    EXPECT_EQ(countLevels(), 0);
    EXPECT_EQ(m_Machine->GetCurrentStateName(), "ScreenA");
}

TEST_F(GameScreens, TheBackKeyClosesAnOpenListAndNothingElse)
{
    m_Machine->Open("QuickScreen");
    DropDown& list = GameObject::Create("Overs", GameObject::Find("QuickScreen")).Add<DropDown>();
    list.SetOptions({ "5", "20" });
    list.Open();
    PressBack();
    GetEngine().RunFrame(0.016);
    EXPECT_FALSE(list.GetIsOpen());
    // QuickScreen is the first screen, so a back press that got through to the machine would have
    // counted as an exit.
    EXPECT_EQ(m_Machine->exits, 0);
}
