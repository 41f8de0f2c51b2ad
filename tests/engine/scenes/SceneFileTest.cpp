/*
 * Turns small .scene texts into objects and checks what came of them: field values, bound handles
 * and listeners, reusable parts, and the message a mistake leaves behind. Write puts a text into a
 * temporary folder that the engine searches, and Make saves one as Test.scene, loads it as a
 * Template and instantiates it. Messages logged meanwhile gather in m_Log, which lets a test
 * demand silence or a single complaint. Caption, Knob and Panel are filled through the fields and
 * methods reflected for them.
 */
#include "engine/ColorText.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

namespace
{
struct Caption : Component
{
    enum class Align { Left, Center };

    std::string        text;
    float              size  = 32;
    Align              align = Align::Left;
    Color              color;
    std::vector<int>   steps;
    // The braces zero the four numbers, which would otherwise start out undefined.
    std::array<int, 4> corners{};
};

// Shares the field name color with Caption, so an object with both has to be told Knob.color or
// Caption.color.
struct Knob : Component
{
    Listeners<> onClick;
    Color       color;
};

struct Panel : Component
{
    Handle<Caption>              m_Title;
    Handle<GameObject>           m_Footer;
    std::vector<Handle<Caption>> m_Tabs;
    // Not reflected, so it holds just what OnCreate saw and not a value from the scene text.
    std::string                  titleWhenCreated;
    int                          opened = 0;

    void Open(int page) { opened = page; }
    // -1 differs from the initial 0 and from a page such as 7, so a listener that never ran can't
    // pass for Close.
    void Close() { opened = -1; }

private:
    REFLECTED(Panel);
    void OnCreate() override { titleWhenCreated = m_Title ? m_Title.Get()->text : "none"; }
};
}

// These names are what a text may write and what the error for a wrong value lists. Case is
// ignored: the first test writes center.
REFLECT_ENUM(Caption::Align, Left, Center)

REFLECT(Caption)
{
    FIELD(text);
    FIELD(size);
    FIELD(align);
    FIELD(color);
    FIELD(steps);
    FIELD(corners);
}

REFLECT(Knob)
{
    FIELD(onClick);
    FIELD(color);
}

REFLECT(Panel)
{
    FIELD(m_Title);
    FIELD(m_Footer);
    FIELD(m_Tabs);
    METHOD(Open);
    METHOD(Close);
}

class SceneFile : public testing::Test
{
protected:
    // The process id in the folder's name keeps test processes that run side by side from
    // overwriting each other's files.
    SceneFile()
        : m_Folder(std::filesystem::temp_directory_path() / ("scene-" + std::to_string(getpid())))
        , m_Engine({ .resourceFolders = { m_Folder } })
    {
        Log::SetListener([this](Log::Level, std::string_view message) { m_Log += std::string(message) + '\n'; });
    }
    ~SceneFile() override
    {
        // m_Log is declared last and so destroyed first. With the listener still set, a message
        // logged while m_Engine ends would go to a dead string.
        Log::SetListener({});
        std::filesystem::remove_all(m_Folder);
    }

    // ASSERT_TRUE needs a function that returns void, and its failure leaves Write, not the test
    // that called it.
    void Write(const std::string& file, std::string_view text) { ASSERT_TRUE(WriteFile(m_Folder / file, text)); }

    // Overwrites the same file at each call, so the tests that loop rely on Load reading the new
    // text. Gives null when no template could be loaded.
    GameObject* Make(std::string_view text)
    {
        Write("Test.scene", text);
        const std::shared_ptr<Template> made = Resources::Get().Load<Template>("Test");
        return made ? &made->Instantiate() : nullptr;
    }

    // Must stay above m_Engine: members are built in this order, and the engine's options read the
    // folder.
    std::filesystem::path m_Folder;
    Engine                m_Engine;
    std::string           m_Log;
};

TEST_F(SceneFile, ObjectsHaveWhatTheLinesSay)
{
    GameObject* home = Make(R"(
# A comment
Home
    tag = Menu   layer = 3   active = no
    position = 1 2.5 -3   rotation = 0 90 0   scale = 2
    "Cap 1" + Caption text = Twenty20, at night  size = 56 + Knob  # another comment
        Knob.color = #FF0000
        Knob.enabled = no
        Caption.color = #00FF00
    Inner
        text = "a + b = \"c\" # d"
        + Caption
            align = center
            steps = 1 2 3
            corners = 32, 8, 32, 8
)");
    ASSERT_TRUE(home);
    EXPECT_EQ(home->GetTag(), "Menu");
    EXPECT_FALSE(home->GetIsActive());
    EXPECT_EQ(home->GetTransform().GetLocalPosition(), Vector3(1, 2.5f, -3));
    // The single number in the text stands for all three axes.
    EXPECT_EQ(home->GetTransform().GetLocalScale(), Vector3(2, 2, 2));
    EXPECT_TRUE(GetIsSamePlace(home->GetTransform().GetForward(), Right));

    const GameObject* cap = home->FindPath("Cap 1");
    ASSERT_TRUE(cap);
    // No line gives Cap 1 a layer; it takes the 3 from Home above it.
    EXPECT_EQ(cap->GetLayer(), 3);
    // Without quotes the value runs up to the next "size =", so the comma belongs to it and the
    // gap before size doesn't.
    EXPECT_EQ(cap->Get<Caption>()->text, "Twenty20, at night");
    EXPECT_EQ(cap->Get<Caption>()->size, 56);
    EXPECT_EQ(cap->Get<Knob>()->color, (Color{ 1, 0, 0, 1 }));
    EXPECT_FALSE(cap->Get<Knob>()->GetIsEnabled());

    const Caption& inner = *home->FindPath("Inner")->Get<Caption>();
    // Quotes keep +, = and # from being read as syntax. The line also stands before "+ Caption"
    // and still has to reach that component.
    EXPECT_EQ(inner.text, "a + b = \"c\" # d");
    EXPECT_EQ(inner.align, Caption::Align::Center);
    EXPECT_EQ(inner.steps, (std::vector{ 1, 2, 3 }));
    EXPECT_EQ(inner.corners, (std::array{ 32, 8, 32, 8 }));
}

TEST_F(SceneFile, HandlesAndListenersAreBoundBeforeAnyHookRuns)
{
    GameObject* home  = Make(R"(
Home + Panel
    Tabs
        One + Caption
        Two + Caption
    Frame
        Title + Caption text = Welcome
        Close + Knob onClick = Close
        Next  + Knob onClick = Home.Open(7)
    Foot
    + Panel footer = Foot
)");
    Panel&      panel = *home->Get<Panel>();
    // No line sets the title, so m_Title has to be found by its name, below Frame. Bound after the
    // hooks, it would leave "none" here.
    EXPECT_EQ(panel.titleWhenCreated, "Welcome");
    EXPECT_EQ(panel.m_Footer, home->FindPath("Foot"));
    ASSERT_EQ(panel.m_Tabs.size(), 2u);
    EXPECT_EQ(panel.m_Tabs[1].Get(), home->FindPath("Tabs/Two")->Get<Caption>());

    // Next names object, method and argument. The other button says just Close and must still
    // reach the Panel on Home.
    home->FindBelow("Next")->Get<Knob>()->onClick.Call();
    EXPECT_EQ(panel.opened, 7);
    home->FindBelow("Close")->Get<Knob>()->onClick.Call();
    EXPECT_EQ(panel.opened, -1);
    EXPECT_EQ(m_Log, "");
}

TEST_F(SceneFile, PartsAreDefinedOnceAndChangedWhereTheyAreUsed)
{
    Write("ui/Parts.scene", R"(
set Gold = #FFC53D
part Big + Caption size = 76
part Action(label, color = $Gold)
    Label is Big text = $label
    Back + Knob color = $color
)");
    GameObject*       home = Make(R"(
use ui/Parts
Home
    Play is Action(PLAY)
        Label size = 50
        Extra
    Quit is Action(color = #FF0000, label = "Quit, now")
)");
    const GameObject* play = home->FindPath("Play");
    // Label and Back come from the part, Extra from the use. The Label line changes the part's
    // object instead of adding a second one.
    ASSERT_EQ(play->GetChildCount(), 3u);
    EXPECT_EQ(play->FindPath("Label")->Get<Caption>()->text, "PLAY");
    // The 50 given at the use wins over the 76 of Big, while Quit, which says nothing of size,
    // keeps 76.
    EXPECT_EQ(play->FindPath("Label")->Get<Caption>()->size, 50);
    EXPECT_EQ(play->FindPath("Back")->Get<Knob>()->color, ColorFromText("#FFC53D"));
    // Named arguments may come in another order than the part declares, and the quotes keep the
    // comma from splitting the value.
    EXPECT_EQ(home->FindPath("Quit/Label")->Get<Caption>()->text, "Quit, now");
    EXPECT_EQ(home->FindPath("Quit/Label")->Get<Caption>()->size, 76);
    EXPECT_EQ(m_Log, "");
}

TEST_F(SceneFile, MistakesAreNamedAndTheRestIsBuilt)
{
    const ExpectedError mistakes("Test.scene");

    struct Case
    {
        const char* line;
        const char* problem;
    };
    const Case cases[] = {
        { "    Title + Captoin", "Test.scene:2: there is no component Captoin. Did you mean Caption?" },
        { "    Title + Caption sice = 3", "Test.scene:2: Caption has no field sice. Did you mean size?" },
        { "    Title + Caption size = big", "Test.scene:2: size can't be \"big\". It is a number." },
        { "    Title + Caption align = Right",
          "Test.scene:2: align can't be \"Right\". It is one of Left, Center (Align in the code)." },
        { "    Title + Caption steps = \"3, big\"", "Test.scene:2: steps can't be \"3, big\". Each value is a whole number." },
        { "    Title + Caption align = 7", "Test.scene:2: align can't be \"7\"." },
        { "    Title + Caption size = nan", "Test.scene:2: size can't be \"nan\"." },
        { "    Title layer = 40", "Test.scene:2: layer can't be \"40\"." },
        { "    Title is Actoin", "Test.scene:2: there is no part Actoin. Did you mean Action?" },
        { "    Title is Action(5)", "Test.scene:2: Action takes no \"5\". It takes nothing." },
        { "    Title is Endless", "Test.scene:6: Again contains itself." },
        { "    Title size 3", "Test.scene:2: \"size 3\" can't follow the name \"Title\"." },
        { "    Title tag = $Gold", "Test.scene:2: $Gold has no value here." },
        { "    Title + Caption + Knob\n        color = #FFF",
          "Test.scene:3: Caption and Knob of Title both have a field color." },
        { "    Title + Knob onClick = Jump", "Test.scene:2: onClick names a method \"Jump\", which isn't there." },
        { "    Title + Panel title = Nobody", "Test.scene:2: m_Title names an object \"Nobody\", which isn't there." },
        { "    + Knob\n        Inner", "Test.scene:3: only fields of the component above can stand here." },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.line);
        m_Log.clear();
        GameObject* home =
            Make(std::string("Home\n") + c.line + "\n    Last tag = here\npart Action\npart Endless\n    Again is Endless\n");
        EXPECT_NE(m_Log.find(c.problem), std::string::npos) << m_Log;
        // The listener ends each message with a line break, so one break means that the mistake
        // caused no further complaints.
        EXPECT_EQ(std::ranges::count(m_Log, '\n'), 1) << m_Log;
        ASSERT_TRUE(home && home->FindPath("Last"));
        EXPECT_EQ(home->FindPath("Last")->GetTag(), "here");
    }
}

TEST_F(SceneFile, PartsThatDoubleAtEveryLevelComeToAnEnd)
{
    const ExpectedError mistakes("Test.scene");

    // The first text doubles the parts at each level, the second the argument: a, aa, aaaa. Either
    // would use up memory long before a plain limit on depth looked large.
    for (const char* text : { "Home is Twice\npart Twice is Twice, Twice", "Home is Long(a)\npart Long(x) is Long($x$x)" })
    {
        m_Log.clear();
        EXPECT_TRUE(Make(text));
        EXPECT_NE(m_Log.find("grow without end"), std::string::npos) << m_Log;
    }
}

TEST_F(SceneFile, AScenesNameFindsItsFile)
{
    Write("scenes/Nets.scene", "Ground\nStumps\n    Bail\n");
    EXPECT_TRUE(Scenes::Get().GetExists("Nets"));
    // Load only asks for the change; the frame after it carries it out.
    Scenes::Get().Load("Nets");
    m_Engine.RunFrame(0.01);
    ASSERT_TRUE(Scenes::Get().GetActive());
    EXPECT_EQ(Scenes::Get().GetActive()->GetRoots().size(), 2u);
    EXPECT_TRUE(GameObject::Find("Stumps/Bail"));
}
