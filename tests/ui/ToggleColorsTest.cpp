/*
 * Loads a scene written as text, flips its toggle and checks how the colours of the graphics that
 * the handler names follow it.
 */
#include "engine/files/Files.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "tests/TestGame.h"

TEST(ToggleColors, EachKindOfGraphicFollowsTheToggle)
{
    // Declared before the game and so destroyed after it, which keeps the scene's folder there
    // while the game runs.
    const TemporaryFolder content;
    ASSERT_TRUE(WriteFile(content / "scenes/Tab.scene", R"(
Tab + Canvas + Toggle + ToggleGraphicColorHandler
    palette = HeaderTab  faces = Face  borders = Border  onlyVisible = Tick
    colored = Dot  onToggleOn = #FF0000  onToggleOff = #0000FF
    Face + Image
    Border + Image
    Tick + Image color = #00FF00
    Dot + Image
    Outline + Image
)"));
    TestGame game({ .start = TestGame::Start::Engine, .content = content.GetPath() });
    game.LoadScene("Tab");
    const auto image = [](const char* name) { return GameObject::Find(name)->Get<Image>(); };

    // Ends on true again, so the way back from off is checked too.
    for (const bool isOn : { true, false, true })
    {
        SCOPED_TRACE(isOn);
        GameObject::Find("Tab")->Get<Toggle>()->SetIsOn(isOn);
        EXPECT_NEAR(image("Face")->GetColor().red * 255, isOn ? 0x23 : 0x4A, 0.5f);
        EXPECT_FLOAT_EQ(image("Face")->GetColor().alpha, 0.78f);
        // The bool is compared as a number: fully visible when on, with alpha 1, and invisible
        // when off, with 0.
        EXPECT_EQ(image("Border")->GetColor().alpha, isOn);
        EXPECT_EQ(image("Tick")->GetColor().alpha, isOn);
        EXPECT_EQ(image("Tick")->GetColor().green, 1);
        EXPECT_EQ(image("Dot")->GetColor().red, isOn);
        EXPECT_EQ(image("Outline")->GetIsEnabled(), isOn);
    }
}
