/*
 * Feeds pointer and key events to button widgets in a running engine and counts which callbacks
 * fire, then checks how prices and palette codes turn into colours. The fixture puts one image
 * under a canvas, and the tests add the widgets they need to that object. Input is added first and
 * frames are run after it, so the helpers pair each event with some simulated time.
 */
#include "engine/app/Engine.h"
#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "ui/widgets/GraphicColorController.h"
#include "ui/widgets/TapAndHoldButton.h"
#include "ui/widgets/UIGenericButton.h"

#include <gtest/gtest.h>

namespace
{
class Buttons : public ::testing::Test
{
protected:
    Buttons()
    {
        GameObject& canvas = GameObject::Create("Canvas");
        canvas.Add<Canvas>();
        m_Object = &GameObject::Create("Button", &canvas);
        m_Object->Add<Image>();
        UiRect::Of(*m_Object).SetSize({ 400, 100 });
    }

    void Run(float seconds)
    {
        // Frames last 0.01 s. The added half rounds to the nearest whole number before the cast
        // cuts off the rest: 0.05 - 0.01 need not be exactly 0.04 in floats, but gives about 4.5
        // here and so 4 frames.
        for (int i = 0; i < static_cast<int>(seconds * 100 + 0.5f); ++i)
            m_Engine.RunFrame(0.01);
    }

    // By reference: GCC 12 takes moving a variant that may hold a text for an overflow.
    void Do(const InputEvent& event, float seconds)
    {
        Input::Get().Add(event);
        Run(seconds);
    }

    // Down for some seconds, then up for some.
    void Press(float down, float up, Vector2 movement = { 0, 0 })
    {
        const Vector2 end = Vector2(960, 540) + movement;
        Do(InputEvents::PointerDown{ 1, { 960, 540 } }, 0.01f);
        // The landing has used one frame already, so the finger is down for the given time in all:
        // for 0.05 s one frame and then four.
        Do(InputEvents::PointerMoved{ 1, end }, down - 0.01f);
        Do(InputEvents::PointerUp{ 1, end }, up);
    }

    // Built before the constructor's body runs, so the engine exists when the objects are created.
    // Press touches the middle of this screen.
    Engine      m_Engine{ { .width = 1920, .height = 1080 } };
    GameObject* m_Object = nullptr;
};
}

TEST_F(Buttons, AHoldIsNoTap)
{
    int               holds  = 0;
    int               taps   = 0;
    TapAndHoldButton& button = m_Object->Add<TapAndHoldButton>();
    button.onTapandHoldClick = [&] { ++holds; };
    button.onDoubleTapClick  = [&] { ++taps; };

    const struct
    {
        const char* what;
        float       down, up;
        Vector2     movement;
        int         holds, taps;
    } cases[] = {
        { "two quick taps", 0.05f, 0.1f, { 0, 0 }, 0, 1 },
        { "two slow taps", 0.05f, 0.4f, { 0, 0 }, 0, 0 },
        { "two holds", 1, 0.1f, { 0, 0 }, 2, 0 },
        { "a finger that scrolls", 1, 0.1f, { 0, 100 }, 0, 0 },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.what);
        holds = taps = 0;
        // An idle second parts the cases, so the last tap of one can't pair with the first of the
        // next. A gap of 0.4 s is already too long for a pair.
        Run(1);
        Press(c.down, c.up, c.movement);
        Press(c.down, c.up, c.movement);
        EXPECT_EQ(holds, c.holds);
        EXPECT_EQ(taps, c.taps);
    }

    // A tap that begins and ends within slow frames
    constexpr double SlowFrame = 0.9;
    holds                      = 0;
    Input::Get().Add(InputEvents::PointerDown{ 1, { 960, 540 } });
    // The finger is down for one whole frame of 0.9 s. However long that frame is, it mustn't
    // count as a hold.
    m_Engine.RunFrame(SlowFrame);
    Input::Get().Add(InputEvents::PointerUp{ 1, { 960, 540 } });
    m_Engine.RunFrame(SlowFrame);
    EXPECT_EQ(holds, 0);
}

TEST_F(Buttons, AKeyHoldsToo)
{
    int               holds  = 0;
    int               taps   = 0;
    Button&           press  = m_Object->Add<Button>();
    TapAndHoldButton& button = m_Object->Add<TapAndHoldButton>();
    button.onTapandHoldClick = [&] { ++holds; };
    press.onClick.Add(press, [&] { ++taps; });
    Ui::Get().focus.Set(&press);
    Run(0.5f);  // what has just appeared takes no key yet

    Do(InputEvents::KeyChanged{ Key::Enter, true }, 0.05f);
    Do(InputEvents::KeyChanged{ Key::Enter, false }, 0.1f);
    EXPECT_EQ(taps, 1);
    // A second is long enough for a hold, and letting go afterwards must not add a click: taps
    // stays at 1.
    Do(InputEvents::KeyChanged{ Key::Enter, true }, 1);
    Do(InputEvents::KeyChanged{ Key::Enter, false }, 0.1f);
    EXPECT_EQ(holds, 1);
    EXPECT_EQ(taps, 1);

    // The screen closes while the key is down, and opens again later.
    Do(InputEvents::KeyChanged{ Key::Enter, true }, 0.05f);
    // The release arrives while the object is inactive, and the press must not turn into a click
    // once it is active again.
    m_Object->SetActive(false);
    Do(InputEvents::KeyChanged{ Key::Enter, false }, 0.1f);
    m_Object->SetActive(true);
    Run(0.1f);
    EXPECT_EQ(taps, 1);
}

TEST_F(Buttons, PricesPaintThem)
{
    GameObject::Create("Label", m_Object).Add<Text>();
    m_Object->Add<Button>();
    UIGenericButton& button = m_Object->Add<UIGenericButton>();
    Text&            label  = *m_Object->GetBelow<Text>();

    // An unknown wallet subtype is painted like Coins. Only red is compared, which is enough to
    // tell black from white.
    const struct
    {
        ItemType    type;
        const char* subType;
        const char* label;
        float       brightness;  // of the label: black on yellow
    } cases[] = {
        { ItemType::Wallet, "Gems", "Buy", 0 },
        { ItemType::Wallet, "Coins", "Buy", 1 },
        { ItemType::Wallet, "nonsense", "Buy", 1 },
        { ItemType::IAP, "", "Buy", 0 },
        { ItemType::Jersey, "", "", 1 },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.subType);
        const ItemAttributes price{ .type = c.type, .subType = c.subType };
        button.SetUIButtonType("Buy", &price);
        EXPECT_EQ(label.GetText(), c.label);
        EXPECT_EQ(label.GetColor().red, c.brightness);
    }
    button.SetGreenTickButton("Take it", 3);
    EXPECT_EQ(label.GetText(), "CLAIMED");
    EXPECT_FALSE(button.GetButton()->GetTakesInput());
}

TEST(Palette, UnknownColoursAreTheNormalOne)
{
    using Colors = GraphicColorController;
    EXPECT_EQ(Colors::GetColorCode(Colors::ColorType::BuyButton), "#FFFFFF");
    // The cast makes a value that the palette has no colour for, which yields the fallback.
    EXPECT_EQ(Colors::GetColorCode(static_cast<Colors::ColorType>(42)), "#1D1918");
    EXPECT_FLOAT_EQ(Colors::GetColor("#2eb872").alpha, 0.8f);
    EXPECT_FLOAT_EQ(Colors::GetColor("#2eb872", true).alpha, 1);
}
