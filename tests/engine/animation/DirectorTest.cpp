/*
 * Plays a short timeline frame by frame and checks what its tracks do to a striker, a camera and a
 * component that logs the signals it gets. The fixture writes a clip into a temporary folder,
 * which the engine uses for its resources, then binds the striker and starts playing, so each test
 * begins at 0 s with the director running. The head rises one metre a second, so its height tells
 * which second of the timeline is shown.
 */
#include "engine/animation/Director.h"
#include "engine/animation/Animator.h"
#include "engine/animation/CameraBrain.h"
#include "engine/animation/ClipFile.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// What the signals of a review scene do.
class Review : public Component
{
public:
    // Calls back into the director while that is still sending signals, so the director must cope
    // with being paused in the middle of a frame.
    void Pause()
    {
        log += 'p';
        GetComponent<Director>()->Pause();
    }
    void Taken() { log += 't'; }
    void Declined() { log += 'd'; }

    std::string log;

private:
    REFLECTED(Review);
};

// A scene of 14 s that pauses at 2 s for a decision; one answer goes on there, the other at 11.27 s.
class ReviewScene : public ::testing::Test
{
protected:
    ReviewScene()
    {
        // In 20 s the head rises from 0 to 20 m.
        Clip rise{ .seconds = 20, .secondsPerKey = 20 };
        // Two keys 20 s apart, so at any second the height in metres equals the seconds in the
        // clip.
        rise.tracks.push_back({ .path = "Head_J", .positions = { Zero, Up * 20.0f } });
        EXPECT_TRUE(WriteFile(m_Folder / "Rise.clip", WriteClip(rise)));

        auto timeline     = std::make_shared<Timeline>();
        timeline->seconds = 14;
        // The second clip starts at 10 s from its own second 10, so the height runs on without a
        // step: at 11.27 s it is 10 + 1.27 = 11.27 m.
        timeline->tracks.push_back(
            { .name = "striker", .clips = { { .at = 0, .clip = "Rise" }, { .at = 10, .clip = "Rise", .from = 10 } } });
        // The signal at 2.001 s follows the pause so closely that a frame which overran the pause
        // would send it too.
        timeline->tracks.push_back(
            { .name    = "signals",
              .signals = { { 2, "Pause" }, { 2.001f, "Taken" }, { 7, "Taken" }, { 11, "Taken" }, { 11.27f, "Declined" } } });
        timeline->tracks.push_back({ .name = "camera", .cuts = { { 0, "Wide" }, { 11, "Close" } } });

        GameObject::Create("Head_J", &m_Striker);
        m_Director.SetTimeline(timeline);
        m_Director.Bind("striker", &m_Striker);
        m_Director.Play();
    }
    ~ReviewScene() override { std::filesystem::remove_all(m_Folder); }

    float GetHeadHeight() const { return m_Striker.FindPath("Head_J")->GetTransform().GetLocalPosition().y; }

    // mkdtemp fills in the X's inside name and returns a pointer to it, so the path must be copied
    // before name goes. Members are built in this order, and the engine below needs the folder.
    std::filesystem::path m_Folder = [] {
        std::string name = testing::TempDir() + "cricket-director-XXXXXX";
        return std::filesystem::path(mkdtemp(name.data()));
    }();
    Engine      m_Engine{ { .resourceFolders = { m_Folder } } };
    GameObject& m_Object   = GameObject::Create("Review");
    Review&     m_Review   = m_Object.Add<Review>();
    // Sits on the same object as the Review, whose Pause looks for it there.
    Director&   m_Director = m_Object.Add<Director>();
    GameObject& m_Striker  = GameObject::Create("Striker", &m_Object);
};
}

REFLECT(Review)
{
    METHOD(Pause);
    METHOD(Taken);
    METHOD(Declined);
}

TEST_F(ReviewScene, PausesAtItsSignalAndJumpsPastTheOthers)
{
    // A second more than needed: picture and log must stay at the pause at 2 s.
    RunSeconds(m_Engine, 3);
    EXPECT_EQ(m_Review.log, "p");
    EXPECT_FALSE(m_Director.GetIsPlaying());
    EXPECT_NEAR(GetHeadHeight(), 2, 1e-3f);

    m_Director.Resume();
    EXPECT_TRUE(m_Director.GetIsPlaying());
    // The jump passes three "Taken" signals without sending them, but the signal at exactly 11.27
    // s is still sent by the next frame.
    m_Director.SetSeconds(11.27f);
    EXPECT_TRUE(m_Director.GetIsPlaying());
    m_Engine.RunFrame(0.016);
    EXPECT_TRUE(m_Director.GetIsPlaying());
    EXPECT_EQ(m_Review.log, "pd");
    EXPECT_NEAR(GetHeadHeight(), 11.27f, 1e-3f);

    // With time standing still the director neither moves nor ends, though it still counts as
    // playing. Afterwards 3 s are enough for the remaining 2.73 s.
    Clock::Get().SetScale(0);
    RunSeconds(m_Engine, 10);
    EXPECT_TRUE(m_Director.GetIsPlaying());
    Clock::Get().SetScale(1);
    RunSeconds(m_Engine, 3);
    EXPECT_FALSE(m_Director.GetIsPlaying());
    EXPECT_EQ(m_Review.log, "pd");
    EXPECT_NEAR(GetHeadHeight(), 14, 1e-3f);
}

TEST_F(ReviewScene, APartShowsNoPictureFromBeforeOrAfterIt)
{
    int ends = 0;
    m_Director.onEnded.Add(m_Review, [&ends] { ++ends; });
    m_Director.PlayPart(7.5, 9);
    EXPECT_NEAR(GetHeadHeight(), 7.5f, 1e-3f);
    // 40 frames of 0.07 s make 2.8 s, well beyond the 1.5 s of the part, so the frames after its
    // end are checked as well.
    for (int frame = 0; frame < 40; ++frame)
    {
        m_Engine.RunFrame(0.07);
        EXPECT_GE(GetHeadHeight(), 7.499f);
        EXPECT_LT(GetHeadHeight(), 9);
    }
    // The last picture stays: 21 frames reach 7.5 + 21 × 0.07 = 8.97 s, and the next would pass 9.
    EXPECT_GT(GetHeadHeight(), 8.9f);
    EXPECT_EQ(ends, 1);
}

TEST_F(ReviewScene, ItsCamerasAreCutAndFollowTheirTarget)
{
    GameObject& screen = GameObject::Create("Camera");
    screen.Add<Camera>();
    screen.Add<CameraBrain>();
    // Bound after Play, so a director that is already playing must take up a new binding.
    m_Director.Bind("camera", &screen);
    // The names are those in the cuts of the camera track.
    for (const auto& [name, x] : { std::pair("Wide", -10.0f), std::pair("Close", 5.0f) })
    {
        GameObject& place = GameObject::Create(name, &m_Object);
        place.GetTransform().SetPosition({ x, 0, 0 });
        place.Add<VirtualCamera>().SetLookAt(&m_Striker);
    }

    m_Striker.GetTransform().SetPosition({ 0, 0, 10 });
    RunSeconds(m_Engine, 0.1);
    EXPECT_EQ(screen.GetTransform().GetPosition(), Vector3(-10, 0, 0));
    EXPECT_LT(glm::distance(screen.GetTransform().GetForward(), glm::normalize(Vector3(10, 0, 10))), 1e-4f);

    // Past the cut at 11 s, so the picture comes from the camera at x = 5.
    m_Director.SetSeconds(12);
    RunSeconds(m_Engine, 0.1);
    EXPECT_EQ(screen.GetTransform().GetPosition(), Vector3(5, 0, 0));
}

TEST_F(ReviewScene, ASignalOfTheSameMomentWaitsForThePauseToEnd)
{
    // Both signals are due at 1 s, in this order, and the first one pauses.
    m_Director.SetTimeline(std::make_shared<Timeline>(
        Timeline{ .seconds = 2, .tracks = { { .name = "signals", .signals = { { 1, "Pause" }, { 1, "Taken" } } } } }));
    m_Director.Play();
    RunSeconds(m_Engine, 1.5);
    EXPECT_EQ(m_Review.log, "p");
    // Resuming sends the signal still owed, but not the pause a second time.
    m_Director.Resume();
    RunSeconds(m_Engine, 1.5);
    EXPECT_EQ(m_Review.log, "pt");
}

TEST_F(ReviewScene, ALentActorKeepsHisPoseInAPauseAndComesBackAsHeWas)
{
    GameObject& actor = GameObject::Create("Actor");
    Transform&  head  = GameObject::Create("Head_J", &actor).GetTransform();
    Animator&   own   = actor.Add<Animator>();
    // Pose and scale differ from what the timeline sets, so that giving them back can be told from
    // leaving them alone.
    head.SetLocalPosition({ 0, 1.7f, 0 });
    actor.GetTransform().SetLocalScale(Vector3(1.1f));
    m_Director.Lend("striker", actor);
    EXPECT_FALSE(own.GetIsEnabled());
    EXPECT_EQ(actor.GetTransform().GetLocalScale(), Vector3(1));

    RunSeconds(m_Engine, 3);
    // Disturbs the pose during the pause; the director must write it again in a paused frame too.
    head.SetLocalPosition(Zero);
    RunSeconds(m_Engine, 0.1);
    EXPECT_NEAR(head.GetLocalPosition().y, 2, 1e-3f);

    // Taking the timeline away ends the loan: animator, pose and scale return to what they were
    // before Lend.
    m_Director.SetTimeline(nullptr);
    EXPECT_TRUE(own.GetIsEnabled());
    EXPECT_EQ(head.GetLocalPosition(), Vector3(0, 1.7f, 0));
    EXPECT_EQ(actor.GetTransform().GetLocalScale(), Vector3(1.1f));
}
