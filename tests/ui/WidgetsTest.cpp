#include "engine/app/Engine.h"
#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/BakedResources.h"
#include "ui/animation/UiAnimationHandler.h"
#include "ui/kv/UiScreenManager.h"
#include "ui/widgets/UICircularList.h"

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
        screen.SetActive(false);
        Run(0.5f);
        screen.SetActive(true);
        Run(0.1f);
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
                Run(1);
                const UICircularListBox* box = wheel.GetCurrentSelectedBox();
                ASSERT_TRUE(box);
                EXPECT_EQ(UiRect::Of(box->GetGameObject()).GetPosition().x, 0);
                EXPECT_EQ(chosen, box->listBoxID);
            }
        EXPECT_EQ(changes > 2, teams > 1);
        object.Destroy();
        Run(0.01f);
    }
}

TEST_F(Widgets, HidingTheLowerDialogLeavesTheUpperOne)
{
    kv::UiScreenManager& dialogs = kv::UiScreenManager::Instance();
    std::vector<int>     presses;
    const auto           note  = [&](int button) { presses.push_back(button); };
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
}
