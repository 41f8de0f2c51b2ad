/*
 * Plays a user's hands on the widgets of a running engine: a test builds its objects, sends
 * pointer events or calls a manager, lets frames pass and looks at what was chosen or shown. The
 * helpers build on each other: Tap and Drag send their events through Do, which runs one frame for
 * each, and Run turns seconds into frames of 0.01 seconds. Time passes only when a test asks for
 * it, so the waits between the steps are part of what is tested.
 */
#include "engine/app/Engine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/ScrollView.h"
#include "tests/BakedResources.h"
#include "ui/animation/UiAnimationHandler.h"
#include "ui/kv/UiScreenManager.h"
#include "ui/lite/DialogManager.h"
#include "ui/widgets/ScrollViewSnap.h"
#include "ui/widgets/UICircularList.h"
#include "ui/widgets/UiStorePagingScroll.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace
{
constexpr Vector2 Middle{ 960, 540 };

class Widgets : public ::testing::Test
{
protected:
    Widgets() { m_Canvas.Add<Canvas>(); }

    static void Run(float seconds)
    {
        // Adding 0.5f rounds to the nearest frame, so a product that lands just below a whole
        // number loses none: 0.4f gives 40 frames, and less than 0.005 seconds gives none.
        for (int i = 0; i < static_cast<int>(seconds * 100 + 0.5f); ++i)
            Engine::Get().RunFrame(0.01);
    }

    // By reference: GCC 12 takes moving a variant that may hold a text for an overflow.
    static void Do(const InputEvent& event)
    {
        Input::Get().Add(event);
        Run(0.01f);
    }

    static void Tap(Vector2 pixel = Middle)
    {
        Do(InputEvents::PointerDown{ 1, pixel });
        Do(InputEvents::PointerUp{ 1, pixel });
    }

    // The finger goes in equal steps, one a frame, and lifts at the end of the way, so the number
    // of frames sets the speed: 70 pixels in 2 frames are 35 a frame, in 30 frames little more
    // than 2.
    static void Drag(Vector2 way, int frames)
    {
        Do(InputEvents::PointerDown{ 1, Middle });
        for (int i = 1; i <= frames; ++i)
            Do(InputEvents::PointerMoved{ 1, Middle + way * (static_cast<float>(i) / static_cast<float>(frames)) });
        Do(InputEvents::PointerUp{ 1, Middle + way });
    }

    GameObject& MakeBox(const char* name, GameObject& parent, Vector2 size)
    {
        GameObject& object = GameObject::Create(name, &parent);
        object.Add<Image>();
        UiRect::Of(object).SetSize(size);
        return object;
    }

    // Members are initialised in this order, so the engine is up before the canvas is created.
    // Middle is half of this width and height and has to change with them.
    Engine      m_Engine{ { .width = 1920, .height = 1080, .resourceFolders = { GetBakedResources() } } };
    GameObject& m_Canvas = GameObject::Create("Canvas");
};
}

TEST_F(Widgets, AMovingButtonActsOnceForEachPress)
{
    GameObject& screen  = GameObject::Create("Screen", &m_Canvas);
    GameObject& object  = MakeBox("Button", screen, { 400, 100 });
    int         presses = 0;
    object.Add<Button>().onClick.Add(object, [&] { ++presses; });
    object.Add<UiAnimationHandler>();

    for (int round = 0; round < 10; ++round)
    {
        Tap();  // its screen goes in the middle of the movement
        // The tap took only 0.02 seconds, so its press still waits for the movement to end when
        // the screen goes. A count of 0 after ten rounds shows that hiding drops it for good.
        screen.SetActive(false);
        Run(0.5f);
        screen.SetActive(true);
        Run(0.4f);  // a button that has just appeared takes no tap
    }
    EXPECT_EQ(presses, 0);
    EXPECT_EQ(object.GetTransform().GetLocalScale(), Vector3(1));

    Tap();
    Tap();
    Run(0.5f);
    EXPECT_EQ(presses, 1);
    Tap();
    Run(0.5f);
    EXPECT_EQ(presses, 2);
}

TEST_F(Widgets, TheWheelRestsExactlyOnATeamAndNamesIt)
{
    for (const int teams : { 1, 4, 5, 12 })
    {
        GameObject& object = MakeBox("Wheel", m_Canvas, { 640, 140 });
        GameObject& items  = GameObject::Create("Items", &object);
        for (int team = 0; team < teams; ++team)
            MakeBox("Team", items, { 110, 110 }).Add<UICircularListBox>().listBoxID = 100 + team;
        UICircularListPositionCtrl& wheel = object.Add<UICircularListPositionCtrl>();
        wheel.SetItems(items);
        // The first box has id 100, so this start value lets a wheel with one team pass the
        // comparisons below without any reported change.
        int chosen  = 100;
        int changes = 0;
        wheel.onCurrentSelectionChange.Add(object, [&](int team) {
            chosen = team;
            ++changes;
        });

        for (const float way : { 70.0f, -130.0f, 333.0f, -1000.0f, 40.0f, 12.0f })
            for (const int frames : { 2, 30 })
            {
                SCOPED_TRACE(fmt::format("{} teams, {} pixels in {} frames", teams, way, frames));
                Drag({ way, 0 }, frames);
                const UICircularListBox* box = wheel.GetCurrentSelectedBox();
                ASSERT_TRUE(box);
                // Whoever presses "Next" while the wheel still glides gets this team too.
                EXPECT_EQ(chosen, box->listBoxID);
                Run(1);
                EXPECT_EQ(wheel.GetCurrentSelectedBox(), box);
                EXPECT_EQ(UiRect::Of(box->GetGameObject()).GetPosition().x, 0);
                EXPECT_EQ(chosen, box->listBoxID);
            }
        EXPECT_EQ(changes > 2, teams > 1);

        const int     chosenLast = chosen;
        // A box is 110 wide, so this point lies on the neighbour to the right. The finger then
        // slides 20 pixels, which still has to count as a tap and choose that neighbour.
        const Vector2 next       = Middle + Vector2(110, 0);
        Do(InputEvents::PointerDown{ 1, next });
        Do(InputEvents::PointerMoved{ 1, next + Vector2(20, 0) });
        Do(InputEvents::PointerUp{ 1, next + Vector2(20, 0) });
        EXPECT_EQ(chosen != chosenLast, teams > 1) << "a thumb rolls a little while it taps";
        Run(1);

        // An opponent's wheel only shows the opponent's choice.
        object.Add<OpacityGroup>().SetTakesInput(false);
        const int chosenBefore = chosen;
        Drag({ -130, 0 }, 30);
        Run(1);
        EXPECT_EQ(chosen, chosenBefore);
        // The callback refers to chosen and changes, which end with this round, and the next wheel
        // takes the same place on the canvas, so this one goes first.
        object.Destroy();
        Run(0.01f);
    }
}

TEST_F(Widgets, AWheelInAColumnGoesOnDownwards)
{
    GameObject& object = MakeBox("Wheel", m_Canvas, { 140, 640 });
    GameObject& items  = GameObject::Create("Items", &object);
    for (int team = 0; team < 5; ++team)
        MakeBox("Team", items, { 110, 110 }).Add<UICircularListBox>();
    UICircularListPositionCtrl& wheel = object.Add<UICircularListPositionCtrl>();
    wheel.SetItems(items);
    ASSERT_TRUE(ReadJson(R"({ "m_Direction": "VERTICAL" })", wheel).empty());

    // Up by 110 pixels, the height of one box, at about one pixel a frame: the box below arrives
    // in the middle and the index becomes 1.
    Drag({ 0, 110 }, 100);
    EXPECT_EQ(wheel.GetChosen(), 1);
    Drag({ 300, 0 }, 30);
    EXPECT_EQ(wheel.GetChosen(), 1) << "a finger that moves sideways";
    EXPECT_TRUE(wheel.Steer({ 0, -1 }));
    EXPECT_FALSE(wheel.Steer({ 1, 0 })) << "the focus leaves sideways";
    Run(1);
    EXPECT_EQ(wheel.GetChosen(), 2);
    Tap(Middle - Vector2(0, 110));
    EXPECT_EQ(wheel.GetChosen(), 3);
}

TEST_F(Widgets, PagesTurnByThemselvesButNotUnderAFinger)
{
    GameObject& object = MakeBox("Row", m_Canvas, { 1000, 200 });
    GameObject& items  = GameObject::Create("Items", &object);
    for (int page = 0; page < 4; ++page)
        MakeBox("Page", items, { 1000, 200 });
    UiStorePagingScroll& pages = object.Add<UiStorePagingScroll>();
    pages.SetItems(items);

    // Slow drags: one of 30 pixels isn't meant to turn a page of 1000, one of 80 is.
    const std::pair<float, int> drags[]{ { -30, 0 }, { -80, 1 }, { 80, 0 }, { 80, 3 } };
    // Each drag starts from the page the last one left, and the row is a ring: from page 0 another
    // 80 pixels to the right lead to page 3. A round takes about 1.5 seconds, too short for a page
    // to turn by itself.
    for (const auto& [way, page] : drags)
    {
        Drag({ way, 0 }, 100);
        Run(0.5f);
        EXPECT_EQ(pages.GetChosen(), page) << way;
    }

    Do(InputEvents::PointerDown{ 1, Middle });
    // A held page stays, however long the finger rests. The wait starts anew at the release: page
    // 3 is still there after 4 seconds and has given way to page 0 after 6.
    Run(12);
    EXPECT_EQ(pages.GetChosen(), 3);
    Do(InputEvents::PointerUp{ 1, Middle });
    Run(4);
    EXPECT_EQ(pages.GetChosen(), 3);
    Run(2);
    EXPECT_EQ(pages.GetChosen(), 0);
}

TEST_F(Widgets, AListRestsWithOneRowExactlyInTheMiddle)
{
    GameObject& list    = MakeBox("List", m_Canvas, { 400, 180 });
    GameObject& content = GameObject::Create("Content", &list);
    // Five rows of 60 need 300, and the other 120 leave a free row at each end. The content can
    // then move by (420 - 180) / 2 = 120 either way, just enough to bring the first row, at 120,
    // or the last, at -120, to the middle.
    UiRect::Of(content).SetSize({ 400, 420 });
    for (int row = 0; row < 5; ++row)
        UiRect::Of(MakeBox("Row", content, { 400, 60 })).SetPosition({ 0, 120.0f - 60.0f * static_cast<float>(row) });
    list.Add<ScrollView>().SetContent(&UiRect::Of(content));
    const ScrollViewSnap& snap = list.Add<ScrollViewSnap>();

    for (const float way : { 25.0f, 95.0f, -140.0f, 400.0f, -17.0f })
    {
        SCOPED_TRACE(way);
        Drag({ 0, way }, 10);
        Run(0.5f);
        GameObject* row = snap.GetCurrentSelectedChild();
        ASSERT_TRUE(row);
        EXPECT_NEAR(UiRect::Of(*row).GetCenterInWorld().y, UiRect::Of(list).GetCenterInWorld().y, 0.01f);
    }
}

TEST_F(Widgets, AWindowTakesThePlaceOfTheOneBefore)
{
    using KeltraLite::Data::DialogWindowData, KeltraLite::UI::DialogManager, KeltraLite::UI::DialogWindow;
    DialogManager&           windows = DialogManager::Instance();
    std::vector<std::string> answers;
    const auto               show = [&](const DialogWindowData& data) {
        // The title is copied into the callback because a button is pressed only after this call
        // has returned, while answers is shared by reference to collect the replies of both
        // windows.
        windows.ShowDialog(data, [&, title = data.title](const std::string& option) { answers.push_back(title + option); });
        Run(0.5f);
    };
    const DialogWindowData first  = DialogWindowData::GetConfirmationDialogData("First ", "");
    DialogWindowData       second = DialogWindowData::GetConfirmationDialogData("Second ", "");
    second.type                   = KeltraLite::Data::DialogWindowType::Type2;

    show(first);
    show(second);
    windows.HideDialog(first);  // too late: another one is shown
    Run(0.5f);
    const std::vector<DialogWindow*> shown = windows.GetGameObject().GetAllBelow<DialogWindow>();
    ASSERT_EQ(shown.size(), 1u);
    shown[0]->GetGameObject().FindBelow("NO")->Get<Button>()->Press();
    Run(0.5f);
    EXPECT_TRUE(windows.GetGameObject().GetAllBelow<DialogWindow>().empty());

    show(second);
    EXPECT_EQ(windows.GetGameObject().GetAllBelow<DialogWindow>().size(), 1u) << "the same again, once it was answered";
    EXPECT_EQ(answers, std::vector<std::string>{ "Second NO" });
}

TEST_F(Widgets, HidingTheLowerDialogLeavesTheUpperOne)
{
    kv::UiScreenManager& dialogs = kv::UiScreenManager::Instance();
    kv::UiScreen&        screen  = GameObject::Create("Screen").Add<kv::UiScreen>();
    std::vector<int>     presses;
    const auto           note  = [&](int button) { presses.push_back(button); };
    // Both dialogs report to the same list, so a report caused by hiding the lower one would show
    // up in the comparison below.
    Handle<kv::UiDialog> lower = dialogs.ShowGenericPopup(note, "Lower", "", kv::UiDialog::Type::Ok, true);
    Handle<kv::UiDialog> upper = dialogs.ShowGenericPopup(note, "Upper", "", kv::UiDialog::Type::YesNo, false);
    Run(0.5f);
    lower.Get()->Hide();
    Run(0.5f);
    EXPECT_FALSE(lower);
    ASSERT_TRUE(upper);
    EXPECT_EQ(dialogs.GetTopDialog(), upper.Get());

    // This one may not be dismissed: the back key is only reported.
    upper.Get()->OnBackEvent();
    upper.Get()->ButtonClick(kv::UiDialog::BTN_YES);
    Run(0.5f);
    EXPECT_TRUE(upper);
    EXPECT_EQ(presses, (std::vector{ kv::UiDialog::BTN_BACK, kv::UiDialog::BTN_YES }));

    // Neither button closed the dialog, so it takes a Hide, and the screen below has to be current
    // at once, without a frame in between.
    upper.Get()->Hide();
    EXPECT_EQ(dialogs.pCurrentScreen(), &screen);
    screen.OnBackEvent();
    EXPECT_FALSE(dialogs.pCurrentScreen());
    screen.Show();
    EXPECT_EQ(dialogs.pCurrentScreen(), &screen);
}
