/*
 * Checks the life of objects and scenes: when hooks run, what destroying does at once and what
 * waits, and how clones and poses follow their parents. Components write a line into the shared
 * s_Diary at their hooks, and a test compares the whole diary with the expected one, so a missing,
 * doubled or misplaced hook shows up alike. Scene changes and destroy hooks are carried out by
 * Engine::RunFrame, which is why tests act, run a frame and then look. Clearing the diary in
 * between leaves the entries of one step to judge.
 */
#include "engine/scenes/Scenes.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"
#include "engine/time/Scheduler.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

namespace
{
std::vector<std::string> s_Diary;

// Writes down every hook, with its object's name.
class Diarist : public Component
{
    REFLECTED(Diarist);

public:
    Handle<GameObject>    friendObject;
    std::string           mischief;  // what it does in its create hook
    std::function<void()> whenDisabled;
    std::function<void()> whenDestroyed;

protected:
    // The entry is written before the mischief, so a hook that throws still leaves its "create" in
    // the diary.
    void OnCreate() override
    {
        Write("create");
        if (mischief == "throw")
            throw std::runtime_error("a promise was broken");
        if (mischief == "destroy friend")
            friendObject.Get()->Destroy();
    }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnDisable() override
    {
        Write("disable");
        // Emptied before the call, because the function may hide its object again and so come back
        // here. The second time there is nothing left to call, and the recursion ends.
        if (whenDisabled)
            std::exchange(whenDisabled, nullptr)();
    }
    void OnDestroy() override
    {
        Write("destroy");
        if (whenDestroyed)
            whenDestroyed();
    }

private:
    void Write(const char* hook) const { s_Diary.push_back(GetGameObject().GetName() + " " + hook); }
};

class EarlyDiarist : public Diarist
{
    REFLECTED(EarlyDiarist);
};

// Writes down its first turns only.
class Newcomer : public Component
{
    REFLECTED(Newcomer);

protected:
    void OnStep() override
    {
        // exchange returns the old value, so it is false at the first step and true from then on.
        if (!std::exchange(m_HasStepped, true))
            s_Diary.push_back("first step");
    }
    void OnFrame() override
    {
        s_Diary.push_back("first frame");
        // Turns itself off, so later frames add no entries.
        SetEnabled(false);
    }

private:
    bool m_HasStepped = false;
};

// Holds a plain pointer across frames, so the caller has to keep the load alive until it is done.
Routine WriteWhenLoaded(const SceneLoad* load)
{
    co_await Until([load] { return load->GetIsDone(); });
    s_Diary.push_back("loading is over");
}

Routine WaitLong()
{
    // A shared_ptr runs its deleter even when it holds null. The entry is therefore written when
    // the coroutine's frame is destroyed, whether the wait ended or was cut short.
    const std::shared_ptr<void> farewell(nullptr, [](void*) { s_Diary.push_back("routine ends"); });
    co_await Seconds(1000);
}

class SceneTree : public ::testing::Test
{
protected:
    // The diary outlives a test, so what the one before left has to go.
    SceneTree() { s_Diary.clear(); }

    Engine m_Engine{ {} };
};

using Diary = std::vector<std::string>;
}

REFLECT(Diarist)
{
    FIELD(friendObject);
    FIELD(mischief);
}

REFLECT(EarlyDiarist)
{
    Base<Diarist>();
    // Puts these hooks ahead of a plain Diarist's, whatever the order of creation: "NewEarly
    // create" comes before "New create", though New is made first.
    HookOrder(-1);
}

REFLECT(Newcomer)
{}

TEST_F(SceneTree, AChangeOfSceneKeepsItsOrder)
{
    const ExpectedError noScene("There is no scene");

    Scenes& scenes = Scenes::Get();
    for (const char* name : { "Old", "New", "Top" })
        scenes.Register(name, [name] {
            GameObject::Create(name).Add<Diarist>();
            GameObject::Create(std::string(name) + "Early").Add<EarlyDiarist>();
            GameObject& hidden = GameObject::Create(std::string(name) + "Hidden");
            hidden.Add<Diarist>();
            // Hidden before the held hooks run, it is never woken, so the diaries below have no
            // entry for it, not even a destroy.
            hidden.SetActive(false);
            // True for "New" alone, so the other two scenes get no Newcomer.
            if (name[0] == 'N')
                GameObject::Create("Newcomer").Add<Newcomer>();
        });
    scenes.onLoaded.Add(this, [](const std::string& name) { s_Diary.push_back("loaded " + name); });
    scenes.onUnloaded.Add(this, [](const std::string& name) { s_Diary.push_back("unloaded " + name); });

    const auto first = scenes.Load("Old");
    EXPECT_FALSE(first->GetIsDone());
    m_Engine.RunFrame(0.016);
    EXPECT_TRUE(first->GetIsDone());
    s_Diary.clear();

    const auto held = scenes.Load("New");
    held->Hold();
    Scheduler::Get().Start(WriteWhenLoaded(held.get()));
    m_Engine.RunFrame(0.016);
    // A held load stops at 0.9, and the old scene must not have noticed anything yet.
    EXPECT_FLOAT_EQ(held->GetProgress(), 0.9f);
    EXPECT_TRUE(s_Diary.empty());

    held->Allow();
    m_Engine.RunFrame(0.016);
    // The old scene is disabled as a whole before its first destroy, and its notice comes before
    // the new scene's first create. In the new one the creates precede the enables, and "loaded"
    // precedes the starts. The waiting routine sees the end of the load within the same frame.
    EXPECT_EQ(s_Diary, (Diary{ "OldEarly disable", "Old disable", "OldEarly destroy", "Old destroy", "unloaded Old",
                               "NewEarly create", "New create", "NewEarly enable", "New enable", "loaded New", "NewEarly start",
                               "New start", "first step", "first frame", "loading is over" }));
    s_Diary.clear();

    scenes.LoadOnTop("Top");
    m_Engine.RunFrame(0.016);
    // A scene on top doesn't become the active one, and in the diary below New stays silent while
    // Top comes and goes.
    EXPECT_EQ(scenes.GetActive()->GetName(), "New");
    scenes.Unload("Top");
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary,
              (Diary{ "TopEarly create", "Top create", "TopEarly enable", "Top enable", "loaded Top", "TopEarly start",
                      "Top start", "TopEarly disable", "Top disable", "TopEarly destroy", "Top destroy", "unloaded Top" }));

    // An unknown name still ends as done, so a routine waiting for it wouldn't wait forever, and
    // the current scene stays.
    const auto missing = scenes.Load("Nowhere");
    m_Engine.RunFrame(0.016);
    EXPECT_TRUE(missing->GetIsDone());
    EXPECT_EQ(scenes.GetActive()->GetName(), "New");
}

TEST_F(SceneTree, ADestroyedObjectIsGoneAtOnce)
{
    GameObject&              list = GameObject::Create("List");
    std::vector<GameObject*> rows;
    for (int i = 0; i < 10; ++i)
        GameObject::Create("Row", &list).Add<Diarist>();
    const Handle<Diarist> first = list.GetChild(0)->Get<Diarist>();
    m_Engine.RunFrame(0.016);

    // Destroy takes the row out of the list at once, so what GetChildren gave has to stay whole
    // while the loop runs.
    for (GameObject* row : list.GetChildren())
        row->Destroy();
    for (int i = 0; i < 10; ++i)
        GameObject::Create("New row", &list);
    // Ten and not twenty: destroyed rows no longer count, nor do they take up sibling indices.
    EXPECT_EQ(list.GetChildCount(), 10u);
    EXPECT_EQ(list.GetChild(9)->GetSiblingIndex(), 9u);
    EXPECT_EQ(list.FindPath("Row"), nullptr);
    EXPECT_FALSE(first);

    const auto countDestroyed = [] { return std::ranges::count(s_Diary, "Row destroy"); };
    // Lookups and handles lose the rows immediately, but their destroy hooks wait for the next
    // frame.
    EXPECT_EQ(countDestroyed(), 0);
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(countDestroyed(), 10);
}

TEST_F(SceneTree, CodeMayGoOnAfterItHasDestroyedItsObject)
{
    const ExpectedError refused("was not started");

    GameObject& list    = GameObject::Create("List");
    GameObject& popup   = GameObject::Create("Popup");
    Newcomer&   removed = list.Add<Newcomer>();
    list.Remove(removed);
    removed.SetEnabled(true);
    // The refused routine must not even begin: its farewell would then write "routine ends" and
    // spoil the empty diary below.
    EXPECT_EQ(removed.StartRoutine(WaitLong()), RoutineId::None);
    popup.Destroy();
    popup.SetActive(false);
    popup.SetActive(true);
    popup.Add<Diarist>();
    popup.SetParent(&list);
    popup.SetAsLastSibling();
    popup.KeepAcrossScenes();
    // SetParent has no effect on a destroyed object, so the list stays empty and the index is 0.
    EXPECT_EQ(popup.GetSiblingIndex(), 0u);
    EXPECT_EQ(list.GetChildCount(), 0u);
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary, Diary{});
}

TEST_F(SceneTree, HooksSurviveWhatTheyDoToEachOther)
{
    const ExpectedError thrown("ended early");

    int errors = 0;
    Log::SetListener([&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
    {
        // Holds the hooks back until the block ends. Otherwise Add would run OnCreate at once,
        // before mischief and friendObject are set.
        const Hooks::Building building;
        GameObject&           killer        = GameObject::Create("Killer");
        GameObject&           victim        = GameObject::Create("Victim");
        killer.Add<Diarist>().mischief      = "destroy friend";
        killer.Get<Diarist>()->friendObject = &victim;
        victim.Add<Diarist>();
        GameObject::Create("Clumsy").Add<Diarist>().mischief = "throw";
        GameObject::Create("Last").Add<Diarist>();
    }
    // The listener refers to the local errors, so it must be gone before the test returns.
    Log::SetListener(nullptr);
    EXPECT_EQ(errors, 1);
    // Victim is destroyed before its turn and writes nothing. Clumsy threw in its create hook and
    // is enabled all the same, and Last isn't held up by either.
    EXPECT_EQ(s_Diary,
              (Diary{ "Killer create", "Clumsy create", "Last create", "Killer enable", "Clumsy enable", "Last enable" }));
}

TEST_F(SceneTree, ADisableHookMayDestroyOrShowItsObject)
{
    // call is what happens to the popup from outside, hook what its disable hook does in answer.
    struct Case
    {
        const char* name;
        void (*call)(GameObject&);
        void (*hook)(GameObject&);
        Diary diary;
    };
    const auto hide    = [](GameObject& object) { object.SetActive(false); };
    const auto destroy = [](GameObject& object) { object.Destroy(); };
    const auto show    = [](GameObject& object) {
        object.SetActive(false);
        object.SetActive(true);
    };
    // Whichever way the popup goes, both objects get one disable and one destroy, the parent
    // first. In the last case Popup is visible again before Title's turn, so Title writes nothing.
    const Diary gone{ "Popup disable", "Title disable", "Popup destroy", "Title destroy" };
    const Case  cases[] = {
        { "hidden, it destroys itself", hide, destroy, gone },
        { "destroyed, it destroys itself", destroy, destroy, gone },
        { "destroyed, it shows itself", destroy, show, gone },
        { "hidden, it shows itself", hide, show, { "Popup disable", "Popup enable" } },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        GameObject& popup                 = GameObject::Create("Popup");
        popup.Add<Diarist>().whenDisabled = [&] { c.hook(popup); };
        GameObject::Create("Title", &popup).Add<Diarist>();
        // Lets the start hooks run now, so that the clear removes them too.
        m_Engine.RunFrame(0.016);
        s_Diary.clear();

        c.call(popup);
        m_Engine.RunFrame(0.016);
        EXPECT_EQ(s_Diary, c.diary);
    }
}

TEST_F(SceneTree, StartHooksFollowTheTreeNotTheOrderOfWaking)
{
    GameObject& first = GameObject::Create("First");
    GameObject::Create("Second").Add<Diarist>();
    // Gets its component after Second has its own, so the order of waking and the order of the
    // tree differ.
    first.Add<Diarist>();
    s_Diary.clear();
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary, (Diary{ "First start", "Second start" }));
}

TEST_F(SceneTree, NothingOfTheOldSceneOutlastsItsNotice)
{
    const ExpectedError thrown("ended early");

    Scenes& scenes = Scenes::Get();

    scenes.Register("Old", [] {
        GameObject& screen  = GameObject::Create("Screen");
        GameObject& overlay = GameObject::Create("Overlay");
        overlay.Add<Diarist>();
        // Destroys a neighbour while the scene is being taken down. Overlay must still get its two
        // hooks once, and its destroy then comes before Screen's.
        screen.Add<Diarist>().whenDisabled = [&overlay] { overlay.Destroy(); };
        // Owned by Screen, the routine has to end with it, before the notice, and not run on for
        // its 1000 seconds.
        Scheduler::Get().Start(WaitLong(), { .owner = &screen });
    });
    scenes.Load("Old");
    m_Engine.RunFrame(0.016);
    s_Diary.clear();

    scenes.onUnloaded.Add(this, [](const std::string&) {
        s_Diary.push_back("unloaded");
        // Thrown out of a listener, this must not escape from RunFrame.
        throw std::runtime_error("this ends no game");
    });
    scenes.Unload("Old");
    m_Engine.RunFrame(0.016);
    scenes.onUnloaded.Clear();
    EXPECT_EQ(s_Diary,
              (Diary{ "Screen disable", "Overlay disable", "Overlay destroy", "Screen destroy", "routine ends", "unloaded" }));
}

TEST(EndOfTheGame, ServicesFindEachOtherAndNothingNewWakes)
{
    {
        // Lives in a block of its own, because the hooks under test run when the engine is
        // destroyed.
        const Engine          engine({});
        const Handle<Diarist> saves                               = &GameObject::Create("Saves").Add<Diarist>();
        GameObject::Create("Wallet").Add<Diarist>().whenDestroyed = [saves] {
            // Saves has already had its destroy hook by now, yet the handle must still reach it.
            EXPECT_TRUE(saves);
            // Made while the game ends, it gets no hooks, so the diary has no Latecomer.
            GameObject::Create("Latecomer").Add<Diarist>();
        };
        s_Diary.clear();
    }
    EXPECT_EQ(s_Diary, (Diary{ "Saves disable", "Wallet disable", "Saves destroy", "Wallet destroy" }));
}

TEST_F(SceneTree, ACopyRefersToItsOwnParts)
{
    GameObject& original                 = GameObject::Create("Panel");
    GameObject& child                    = GameObject::Create("Child", &original);
    GameObject& outside                  = GameObject::Create("Outside");
    // child lies inside what is cloned, so the copy's handle moves to the copy's own child.
    // outside doesn't, so that handle stays as it is.
    original.Add<Diarist>().friendObject = &child;
    child.Add<Diarist>().friendObject    = &outside;
    child.GetTransform().SetLocalPosition({ 1, 2, 3 });

    GameObject& copy = original.Clone();
    EXPECT_EQ(copy.Get<Diarist>()->friendObject.Get(), copy.GetChild(0));
    EXPECT_EQ(copy.GetChild(0)->Get<Diarist>()->friendObject.Get(), &outside);
    EXPECT_EQ(copy.GetChild(0)->GetTransform().GetPosition(), Vector3(1, 2, 3));
    // The copy is placed under child, which is itself among the things being copied.
    EXPECT_EQ(original.Clone(&child).GetChild(0)->GetChildCount(), 0u);  // not itself again
}

TEST_F(SceneTree, PosesFollowTheirParents)
{
    GameObject& parent = GameObject::Create("Parent");
    GameObject& child  = GameObject::Create("Child", &parent);
    parent.GetTransform().SetPosition({ 10, 0, 0 });
    parent.GetTransform().SetRotation(FromEulerDegrees({ 0, 90, 0 }));
    child.GetTransform().SetLocalPosition({ 0, 0, 1 });
    // The quarter turn about y takes (0, 0, 1) to (1, 0, 0), and the parent's 10 makes it 11.
    EXPECT_LT(glm::distance(child.GetTransform().GetPosition(), Vector3(11, 0, 0)), 1e-5f);

    parent.GetTransform().SetPosition({ 0, 0, 0 });
    child.SetParent(nullptr);
    // Leaving the parent keeps the place in the world: (1, 0, 0), not the local (0, 0, 1).
    EXPECT_LT(glm::distance(child.GetTransform().GetPosition(), Vector3(1, 0, 0)), 1e-5f);
    // (2, 0, 0) less the child's (1, 0, 0) is (1, 0, 0), and the quarter turn undone gives (0, 0,
    // 1).
    EXPECT_LT(glm::distance(child.GetTransform().ToLocal(Vector3(2, 0, 0)), Vector3(0, 0, 1)), 1e-5f);
}

TEST(Scenes, ACrashInTheNextOneUndoesNoSetting)
{
    const TemporaryFolder folder;
    Engine                engine({ .dataFolder = folder / "data" });
    Preferences::Get().SetInt("ChosenBefore", 1);
    Scenes::Get().Register("Next", [] {});
    Scenes::Get().Load("Next");
    // No frame has run and nothing was saved by hand, so Load itself must have written the file. A
    // missing file reads as "" and fails.
    EXPECT_NE(ReadTextFile(folder / "data/preferences.json").value_or("").find("ChosenBefore"), std::string::npos);
}
