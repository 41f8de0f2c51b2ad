/*
 * Plays short scripts against a small menu and checks the answer of RunScript: nullopt when the
 * script went through, otherwise a sentence that says what went wrong. The fixture builds the menu
 * in its constructor, and a script then finds things in it by object name or by the words they
 * show. Errors logged during a script count as failures too, unless the script announced them.
 */
#include "engine/script/Script.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/MainThread.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <gtest/gtest.h>

namespace
{
// A menu as a screen has it: a panel with a button, whose tap shows the next panel a second later.
class ScriptedMenu : public ::testing::Test
{
protected:
    ScriptedMenu()
    {
        GameObject& canvas = GameObject::Create("Canvas");
        canvas.Add<Canvas>();
        GameObject& home  = AddPanel("HomePanel", canvas);
        GameObject& teams = AddPanel("TeamsPanel", canvas);
        teams.SetActive(false);
        AddWords("Title", teams, "Choose your team");

        Button& play = AddWords("QuickMatch", home, "Quick match").Add<Button>();
        play.onClick.Add(&play, [&home, &teams] {
            home.SetActive(false);
            // Starts its second only at the tap, so a script has to wait for the second panel.
            Scheduler::Get().After(1, [&teams] { teams.SetActive(true); });
        });
    }

    static GameObject& AddPanel(std::string_view name, GameObject& parent)
    {
        GameObject& panel = GameObject::Create(name, &parent);
        UiRect::Of(panel).FillParent();
        return panel;
    }

    static GameObject& AddWords(std::string_view name, GameObject& parent, std::string_view words)
    {
        GameObject& object = GameObject::Create(name, &parent);
        object.Add<Text>().SetText(words);
        UiRect::Of(object).SetSize({ 400, 100 });
        return object;
    }

    // As a member it is built before the constructor's body, which already creates objects.
    Engine m_Engine{ { .frameSeconds = 1.0 / 60 } };
};
}

TEST_F(ScriptedMenu, IsPlayedByNamesAndWords)
{
    // "quick match" finds the button by its shown words, whatever their case. The tap brings
    // TeamsPanel after 1 s, well within the 2 s the script allows.
    EXPECT_EQ(RunScript("wait HomePanel  # a panel without a picture of its own\n"
                        "tap \"quick match\"\n"
                        "gone HomePanel\n"
                        "wait TeamsPanel 2\n"
                        "expect Title \"Choose your team\"",
                        "."),
              std::nullopt);
}

TEST_F(ScriptedMenu, SaysWhatDidNotAppear)
{
    struct Case
    {
        const char* script;
        const char* problem;
    };
    const Case cases[] = {
        { "tap TeamsPanel", "Line 1, tap TeamsPanel: It did not appear within 10 s. In sight: QuickMatch." },
        { "\nexpect QuickMatch Play", "Line 2, expect QuickMatch Play: It shows \"Quick match\"." },
        { "wait 1\ntab QuickMatch",
          "Line 2, tab QuickMatch: Nobody knows how to do that; --help lists what a script can say." },
        { "wait nan", "Line 1, wait nan: \"nan\" is no number of seconds." },
        { "drag QuickMatch", "Line 1, drag QuickMatch: Say: drag FROM TO [SECONDS]" },
        { "tap Quick match", "Line 1, tap Quick match: Say: tap NAME, with quotes around a name of several words" },
        { "key Excape", "Line 1, key Excape: There is no key \"Excape\"." },
    };
    for (const Case& c : cases)
        EXPECT_EQ(RunScript(c.script, "."), c.problem);
}

TEST_F(ScriptedMenu, FailsOnALoggedErrorUnlessItWasAnnounced)
{
    const auto playWithError = [](const char* script) {
        // Posted instead of logged here, so that the error comes while the script is running.
        MainThread::Post([] { Log::Error("The bails are missing."); });
        return RunScript(script, ".");
    };
    EXPECT_EQ(playWithError("wait 0.1"), "Line 1, wait 0.1: An error was logged: The bails are missing.");
    EXPECT_EQ(playWithError("error bails\nwait 0.1"), std::nullopt);
    // Nothing is posted this time: an announced error that never comes is a failure as well,
    // reported without a line.
    EXPECT_EQ(RunScript("error bails\nwait 0.1", "."), "No error with \"bails\" was logged.");
}
