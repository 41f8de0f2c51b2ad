#include "engine/scenes/Scenes.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"
#include "engine/time/Scheduler.h"

#include <gtest/gtest.h>

namespace
{
std::vector<std::string> s_Diary;

// Writes down every hook, with its object's name.
class Diarist : public Component
{
    REFLECTED(Diarist);

public:
    Handle<GameObject> friendObject;
    std::string        mischief;  // what it does in its create hook

protected:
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
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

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
        if (!std::exchange(m_HasStepped, true))
            s_Diary.push_back("first step");
    }
    void OnFrame() override
    {
        s_Diary.push_back("first frame");
        SetEnabled(false);
    }

private:
    bool m_HasStepped = false;
};

Routine WriteWhenLoaded(const SceneLoad* load)
{
    co_await Until([load] { return load->GetIsDone(); });
    s_Diary.push_back("loading is over");
}

class SceneTree : public ::testing::Test
{
protected:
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
    HookOrder(-1);
}

REFLECT(Newcomer)
{}

TEST_F(SceneTree, AChangeOfSceneKeepsItsOrder)
{
    Scenes& scenes = Scenes::Get();
    for (const char* name : { "Old", "New", "Top" })
        scenes.Register(name, [name] {
            GameObject::Create(name).Add<Diarist>();
            GameObject::Create(std::string(name) + "Early").Add<EarlyDiarist>();
            GameObject& hidden = GameObject::Create(std::string(name) + "Hidden");
            hidden.Add<Diarist>();
            hidden.SetActive(false);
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
    EXPECT_FLOAT_EQ(held->GetProgress(), 0.9f);
    EXPECT_TRUE(s_Diary.empty());

    held->Allow();
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary, (Diary{ "Old disable", "OldEarly disable", "Old destroy", "OldEarly destroy", "unloaded Old",
                               "NewEarly create", "New create", "NewEarly enable", "New enable", "loaded New", "NewEarly start",
                               "New start", "first step", "first frame", "loading is over" }));
    s_Diary.clear();

    scenes.LoadOnTop("Top");
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(scenes.GetActive()->GetName(), "New");
    scenes.Unload("Top");
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary,
              (Diary{ "TopEarly create", "Top create", "TopEarly enable", "Top enable", "loaded Top", "TopEarly start",
                      "Top start", "Top disable", "TopEarly disable", "Top destroy", "TopEarly destroy", "unloaded Top" }));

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

    for (GameObject* row : list.GetChildren())
        row->Destroy();
    for (int i = 0; i < 10; ++i)
        GameObject::Create("New row", &list);
    EXPECT_EQ(list.GetChildCount(), 10u);
    EXPECT_EQ(list.GetChild(9)->GetSiblingIndex(), 9u);
    EXPECT_EQ(list.FindPath("Row"), nullptr);
    EXPECT_FALSE(first);

    const auto countDestroyed = [] { return std::ranges::count(s_Diary, "Row destroy"); };
    EXPECT_EQ(countDestroyed(), 0);
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(countDestroyed(), 10);
}

TEST_F(SceneTree, CodeMayGoOnAfterItHasDestroyedItsObject)
{
    GameObject& list  = GameObject::Create("List");
    GameObject& popup = GameObject::Create("Popup");
    popup.Destroy();
    popup.SetActive(false);
    popup.SetActive(true);
    popup.Add<Diarist>();
    popup.SetParent(&list);
    popup.SetAsLastSibling();
    popup.KeepAcrossScenes();
    EXPECT_EQ(popup.GetSiblingIndex(), 0u);
    EXPECT_EQ(list.GetChildCount(), 0u);
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(s_Diary, Diary{});
}

TEST_F(SceneTree, HooksSurviveWhatTheyDoToEachOther)
{
    int errors = 0;
    Log::SetListener([&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
    {
        const Hooks::Building building;
        GameObject&           killer        = GameObject::Create("Killer");
        GameObject&           victim        = GameObject::Create("Victim");
        killer.Add<Diarist>().mischief      = "destroy friend";
        killer.Get<Diarist>()->friendObject = &victim;
        victim.Add<Diarist>();
        GameObject::Create("Clumsy").Add<Diarist>().mischief = "throw";
        GameObject::Create("Last").Add<Diarist>();
    }
    Log::SetListener(nullptr);
    EXPECT_EQ(errors, 1);
    EXPECT_EQ(s_Diary,
              (Diary{ "Killer create", "Clumsy create", "Last create", "Killer enable", "Clumsy enable", "Last enable" }));
}

TEST_F(SceneTree, ACopyRefersToItsOwnParts)
{
    GameObject& original                 = GameObject::Create("Panel");
    GameObject& child                    = GameObject::Create("Child", &original);
    GameObject& outside                  = GameObject::Create("Outside");
    original.Add<Diarist>().friendObject = &child;
    child.Add<Diarist>().friendObject    = &outside;
    child.GetTransform().SetLocalPosition({ 1, 2, 3 });

    GameObject& copy = original.Clone();
    EXPECT_EQ(copy.Get<Diarist>()->friendObject.Get(), copy.GetChild(0));
    EXPECT_EQ(copy.GetChild(0)->Get<Diarist>()->friendObject.Get(), &outside);
    EXPECT_EQ(copy.GetChild(0)->GetTransform().GetPosition(), Vector3(1, 2, 3));
}

TEST_F(SceneTree, PosesFollowTheirParents)
{
    GameObject& parent = GameObject::Create("Parent");
    GameObject& child  = GameObject::Create("Child", &parent);
    parent.GetTransform().SetPosition({ 10, 0, 0 });
    parent.GetTransform().SetRotation(FromEulerDegrees({ 0, 90, 0 }));
    child.GetTransform().SetLocalPosition({ 0, 0, 1 });
    EXPECT_LT(glm::distance(child.GetTransform().GetPosition(), Vector3(11, 0, 0)), 1e-5f);

    child.GetTransform().ClearHasMoved();
    EXPECT_FALSE(child.GetTransform().GetHasMoved());
    parent.GetTransform().SetPosition({ 0, 0, 0 });
    EXPECT_TRUE(child.GetTransform().GetHasMoved());

    child.SetParent(nullptr);
    EXPECT_LT(glm::distance(child.GetTransform().GetPosition(), Vector3(1, 0, 0)), 1e-5f);
    EXPECT_LT(glm::distance(child.GetTransform().ToLocal(Vector3(2, 0, 0)), Vector3(0, 0, 1)), 1e-5f);
}
