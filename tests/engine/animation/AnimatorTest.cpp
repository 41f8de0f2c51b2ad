#include "engine/animation/Animator.h"
#include "engine/animation/LookAt.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "tests/Allocations.h"
#include "tests/ExpectedError.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// Hears the events of its object's clips.
class Ear : public Component
{
public:
    void OnEvent(int number)
    {
        heard.push_back(number);
        if (number == playsAt)
            GetComponent<Animator>()->Play("Idle");
    }

    std::vector<int> heard;
    int              playsAt = -1;

private:
    REFLECTED(Ear);
};

// One second, in which the right hand goes from 0 to 1 metre upwards.
std::shared_ptr<Clip> MakeClip(std::string_view name)
{
    auto clip       = std::make_shared<Clip>(Clip{ .name = std::string(name), .seconds = 1, .secondsPerKey = 1 });
    clip->isLooping = name == "Run";
    clip->tracks.push_back({ .path = "Hand_R_J", .positions = { Zero, Up } });
    for (int i = 0; i < 10; ++i)
        clip->events.push_back({ static_cast<float>(i) / 10 + 0.05f, "OnEvent", i });
    return clip;
}

class Animated : public ::testing::Test
{
protected:
    Animated()
    {
        AnimatorFile file;
        TextProblems problems   = ReadJson(R"({ "mirrorBy": "IsMirrored", "states": [
            { "name": "Idle", "clip": "Still", "on": "TriggerIdle" },
            { "name": "Run", "clip": "Run", "on": "TriggerRun, !IsTired", "speedBy": "Pace", "blendSeconds": 0 },
            { "name": "Throw", "clip": "Throw", "next": "Run", "blendSeconds": 0 },
            { "name": "Slow", "clip": "Throw", "transitions": [["Kind = 2, 50%", "Idle"]] } ] })",
                                           file);
        const auto   controller = std::make_shared<AnimatorController>(
            file, [](std::string_view name) { return name == "Still" ? nullptr : MakeClip(name); }, problems);
        EXPECT_TRUE(problems.empty()) << ToText(problems, "test");

        GameObject::Create("Hand_R_J", &m_Object);
        GameObject::Create("Hand_L_J", &m_Object);
        m_Animator.SetController(controller);
    }

    float GetHeight(const char* hand) const { return m_Object.FindPath(hand)->GetTransform().GetLocalPosition().y; }

    Engine      m_Engine{ {} };
    GameObject& m_Object   = GameObject::Create("Bowler");
    Ear&        m_Ear      = m_Object.Add<Ear>();
    Animator&   m_Animator = m_Object.Add<Animator>();
};
}

REFLECT(Ear)
{
    METHOD(OnEvent);
}

TEST_F(Animated, EventsComeOnceAPassAndInOrder)
{
    struct Case
    {
        const char*      name;
        const char*      state;
        float            fromPart, speed, seconds;
        std::vector<int> heard;
    };
    const Case cases[] = {
        { "several in one step", "Throw", 0.2f, 1, 0.2f, { 2, 3 } },
        { "none of what was skipped", "Throw", 0.9f, 1, 0.08f, { 9 } },
        { "none backwards", "Throw", 0.9f, -1, 0.5f, {} },
        { "over the end of a loop", "Run", 0.8f, 1, 0.4f, { 8, 9, 0, 1 } },
    };
    for (const Case& c : cases)
        for (const int steps : { 1, 50 })
        {
            SCOPED_TRACE(c.name + (" in steps: " + std::to_string(steps)));
            m_Ear.heard.clear();
            m_Animator.SetSpeed(c.speed);
            m_Animator.Play(c.state, c.fromPart);
            Clock::Get().SetStepSeconds(c.seconds / static_cast<float>(steps));
            for (int i = 0; i < steps; ++i)
                m_Engine.RunFrame(c.seconds / static_cast<float>(steps));
            EXPECT_EQ(m_Ear.heard, c.heard);
        }
}

TEST_F(Animated, TheNextStateLosesNoMoment)
{
    m_Animator.Play("Throw", 0.9f);
    Clock::Get().SetStepSeconds(0.03f);
    for (int i = 0; i < 10; ++i)
        m_Engine.RunFrame(0.03);
    EXPECT_TRUE(m_Animator.GetIsIn("Run"));
    EXPECT_FLOAT_EQ(m_Animator.GetStatePart(), 0.2f);
    EXPECT_EQ(m_Ear.heard, (std::vector{ 9, 0, 1 }));
}

TEST_F(Animated, PlayActsAtOnce)
{
    const ExpectedError misspelt("has no state");

    EXPECT_TRUE(m_Animator.Play("Throw", 0.5f));
    EXPECT_TRUE(m_Animator.GetIsIn("Throw"));
    EXPECT_EQ(m_Animator.GetStateHash(), AnimatorController::HashOf("Throw"));
    EXPECT_FALSE(m_Animator.Play("Thorw"));
    EXPECT_TRUE(m_Animator.GetIsIn("Throw"));

    // Also from inside an event, and then the rest of the old clip is silent.
    m_Ear.playsAt = 6;
    RunSeconds(m_Engine, 1);
    EXPECT_EQ(m_Ear.heard, (std::vector{ 5, 6 }));
    EXPECT_TRUE(m_Animator.GetIsIn("Idle"));
}

TEST_F(Animated, TriggersWaitUntilTheyAreUsedAndAreUsedOnce)
{
    m_Animator.SetBool("IsTired", true);
    m_Animator.SetTrigger("TriggerRun");
    RunSeconds(m_Engine, 0.1);
    EXPECT_TRUE(m_Animator.GetIsIn("Idle"));
    m_Animator.SetBool("IsTired", false);
    RunSeconds(m_Engine, 0.1);
    EXPECT_TRUE(m_Animator.GetIsIn("Run"));
    EXPECT_FALSE(m_Animator.GetBool("TriggerRun"));

    m_Animator.SetInt("Kind", 2);
    m_Animator.Play("Slow");
    RunSeconds(m_Engine, 0.4);
    EXPECT_TRUE(m_Animator.GetIsIn("Slow"));
    RunSeconds(m_Engine, 0.2);
    EXPECT_TRUE(m_Animator.GetIsIn("Idle"));
}

TEST_F(Animated, IsReadyBeforeItWasEverActive)
{
    GameObject& hidden = GameObject::Create("Hidden");
    hidden.SetActive(false);
    GameObject::Create("Hand_R_J", &hidden);
    Animator& animator = hidden.Add<Animator>();
    animator.SetTrigger("TriggerRun");
    animator.SetController(m_Animator.GetController());
    const std::shared_ptr<Clip> other = MakeClip("Other");
    animator.SetClip("Run", other);
    hidden.SetActive(true);
    m_Engine.RunFrame(0.016);
    EXPECT_TRUE(animator.GetIsIn("Run"));
    EXPECT_EQ(animator.GetClips()[1], other);

    // Another controller, with fewer states than the one it was in.
    animator.Play("Slow");
    TextProblems problems;
    AnimatorFile file;
    file.states.push_back({ .name = "Only" });
    animator.SetController(std::make_shared<AnimatorController>(file, [](std::string_view) { return nullptr; }, problems));
    EXPECT_TRUE(animator.GetIsIn("Only"));
}

TEST_F(Animated, ClipsArePutInWithoutABreakAndLeftAndRightExchanged)
{
    m_Animator.Play("Run", 0.5f);
    m_Animator.SetFloat("Pace", 0);
    m_Engine.RunFrame(0.016);
    EXPECT_FLOAT_EQ(GetHeight("Hand_R_J"), 0.5f);

    const std::shared_ptr<Clip> higher = MakeClip("Higher");
    higher->tracks[0].positions[1]     = Up * 3.0f;
    m_Animator.SetClip("Run", higher);
    m_Engine.RunFrame(0.016);
    EXPECT_FLOAT_EQ(GetHeight("Hand_R_J"), 1.5f);

    m_Animator.SetBool("IsMirrored", true);
    m_Engine.RunFrame(0.016);
    EXPECT_FLOAT_EQ(GetHeight("Hand_R_J"), 0);
    EXPECT_FLOAT_EQ(GetHeight("Hand_L_J"), 1.5f);
}

TEST_F(Animated, AStepAllocatesNothing)
{
    m_Animator.Play("Run");
    m_Ear.heard.reserve(100);
    RunSeconds(m_Engine, 1.06);
    const std::size_t before = CountAllocations();
    m_Engine.RunFrame(0.016);
    EXPECT_EQ(CountAllocations(), before);
}

TEST_F(Animated, AHeadFollowsTheBallAsFarAsItsNeckAllows)
{
    struct Case
    {
        Vector3 ball;
        float   part, yawDegrees;
    };
    Transform& head = m_Object.FindPath("Hand_R_J")->GetTransform();
    for (const Case& c : { Case{ { 5, 0, 5 }, 1, 45 }, Case{ { 5, 0, 5 }, 0.5f, 22.5f }, Case{ { -5, 0, -1 }, 1, -60 } })
    {
        head.SetRotation(NoRotation);
        TurnTowards(head, c.ball, c.part, 60);
        EXPECT_NEAR(ToEulerDegrees(head.GetRotation()).y, c.yawDegrees, 0.01f);
    }
}

TEST_F(Animated, BodyHeadAndEyesShareTheWayToTheBall)
{
    GameObject&      body = GameObject::Create("Body");
    GameObject&      head = GameObject::Create("Head", &body);
    Transform* const eye  = &GameObject::Create("Eye", &head).GetTransform();
    LookAt(body.GetTransform(), head.GetTransform(), { &eye, 1 }, { 5, 0, -5 },
           { .body = 0.25f, .head = 0.5f, .eyes = 1, .clamp = 0.6f });
    EXPECT_NEAR(ToEulerDegrees(body.GetTransform().GetRotation()).y, 18, 0.01f);
    EXPECT_NEAR(ToEulerDegrees(head.GetTransform().GetRotation()).y, 45, 0.01f);
    EXPECT_NEAR(ToEulerDegrees(eye->GetRotation()).y, 72, 0.01f);
}

TEST_F(Animated, ASenselessSpeedStillEndsItsStep)
{
    m_Animator.Play("Run");
    m_Animator.SetSpeed(1e30f);
    m_Engine.RunFrame(0.016);
    EXPECT_FALSE(m_Ear.heard.empty());
}

// After his run-up, the bowler must stay at the crease, and not jump back to his mark.
TEST_F(Animated, WhoeverRunsStaysWhereHisClipEnds)
{
    AnimatorFile file;
    TextProblems problems = ReadJson(R"({ "movesBy": "MainRoot", "states": [
        { "name": "Run", "clip": "Run" }, { "name": "Idle", "on": "TriggerIdle", "blendSeconds": 0.3 } ] })",
                                     file);
    const auto   run      = std::make_shared<Clip>(Clip{ .seconds = 1, .secondsPerKey = 1, .isLooping = true });
    run->tracks.push_back({ .path = "MainRoot", .positions = { Zero, Forward * 2.0f } });
    const GameObject& mover = GameObject::Create("MainRoot", &m_Object);
    m_Object.GetTransform().SetRotation(FromEulerDegrees({ 0, 90, 0 }));
    m_Animator.SetController(std::make_shared<AnimatorController>(file, [&](std::string_view) { return run; }, problems));

    RunSeconds(m_Engine, 1.5);
    m_Animator.SetTrigger("TriggerIdle");
    RunSeconds(m_Engine, 1);
    EXPECT_NEAR(m_Object.GetTransform().GetPosition().x, 3, 0.05f);
    EXPECT_EQ(mover.GetTransform().GetLocalPosition(), Zero);
}

TEST_F(Animated, AtTimeScaleZeroOnlyCanvasesMove)
{
    GameObject& canvas = GameObject::Create("Popup");
    canvas.Add<Canvas>();
    Animator& popup = GameObject::Create("Star", &canvas).Add<Animator>();
    popup.SetController(m_Animator.GetController());
    popup.Play("Run");
    Clock::Get().SetScale(0);
    m_Animator.Play("Run", 0.25f);
    RunSeconds(m_Engine, 0.5);
    EXPECT_NEAR(popup.GetStatePart(), 0.5f, 0.01f);
    EXPECT_EQ(m_Animator.GetStatePart(), 0.25f);
    EXPECT_FLOAT_EQ(GetHeight("Hand_R_J"), 0.25f);  // what was played is seen all the same

    m_Object.SetActive(false);
    m_Object.SetActive(true);
    EXPECT_TRUE(m_Animator.GetIsInFirstState());
}
