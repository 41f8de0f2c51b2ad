/*
 * Checks the photo cache, the faces that clips give to a model, and the turning of an umpire's
 * head, in a running engine. Each test makes its TestGame first, because the singletons and
 * resources used after it belong to that run. Time passes only while the test runs frames or
 * waits, so what is read between two such calls belongs to one moment.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/ball/Ball.h"
#include "match/cast/Expression.h"
#include "match/cast/PlayerPhotoBooth.h"
#include "match/gameplay/GamePlayController.h"
#include "match/umpiring/UmpireController.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

TEST(People, TheBoothTakesOnePhotoAFrameAndForgetsTheOldest)
{
    TestGame          game;
    PlayerPhotoBooth& booth = PlayerPhotoBooth::Get();
    // Player ID and hair type both tell photos apart, so ask(0) and ask(0, 2) are two entries.
    const auto        ask   = [&](int id, int hair = 1) {
        PlayerPhotoBooth::Sitter sitter;
        sitter.player.ID       = id;
        sitter.player.HairType = hair;
        return booth.GetPhoto(sitter);
    };

    // Weak pointers leave the booth as the owner. A shared pointer held here would keep a dropped
    // photo alive, and the expiry test at the end could not succeed.
    std::weak_ptr<Texture> first;
    ASSERT_TRUE(game.WaitFor([&] { return !(first = ask(0)).expired(); })) << "the studio is read on another thread";
    EXPECT_EQ(ask(0, 2), nullptr) << "another haircut is another photo";
    game.RunFrames();
    const std::weak_ptr<Texture> second = ask(0, 2);
    // Two photos exist already and this adds KeptPhotos - 1, which makes one too many: with a
    // limit of 4, IDs 1 to 3 bring the count to 5. Asking for photo 0 in each round keeps it in
    // recent use, so the one to go is the second, not the first.
    for (int id = 1; id < static_cast<int>(PlayerPhotoBooth::KeptPhotos); ++id)
    {
        game.RunFrames();
        EXPECT_NE(ask(id), nullptr);
        EXPECT_EQ(ask(0), first.lock());
    }
    EXPECT_TRUE(second.expired());
}

TEST(People, AnExpressionComesAndGoesWithItsClipAlsoMirrored)
{
    TestGame    game({ .start = TestGame::Start::Engine });
    GameObject& model = Resources::Get().Load<Template>("Props/Extra")->Instantiate();
    Rig         rig(model);

    const std::pair<const char*, Expression> clips[] = {
        { "Clips/Bowling/Appeal_v1", Expression::Shout },
        { "Clips/Fielding/Idle", Expression::Calm },
        { "Clips/Batting/Fifty", Expression::Joy },
        { "Clips/Batting/WalkAfterOut", Expression::Dismay },
    };
    for (const bool isMirrored : { false, true })
        for (const auto& [path, expression] : clips)
        {
            const auto clip = Resources::Get().Load<Clip>(path);
            // The expression is read from the local position of the mood object, so mirroring the
            // pose must not change what that position means.
            rig.Show(clip, clip->seconds / 2, isMirrored);
            EXPECT_EQ(GetExpression(model.FindPath(MoodObject)->GetTransform().GetLocalPosition()), expression) << path;
        }
}

TEST(People, TheSquareLegUmpireWatchesTheBallLeaveTheBowler)
{
    TestGame game({ .start = TestGame::Start::Engine, .frameSeconds = 0.02 });
    game.LoadScene("ComputerMatch");
    const GamePlayController& play   = *GamePlayController::Instance();
    const Ball&               ball   = *play.GetBallController();
    const GameObject&         umpire = *play.GetUmpireController()->GetUmpireObject(UmpireType::kSquareLeg);
    const Transform&          head   = umpire.FindBelow("Head_J")->GetTransform();

    ASSERT_TRUE(game.RunUntil([&] { return ball.GetIsBallReleased(); }, 60));
    float nearest = 0;
    for (int frame = 0; frame < 15; ++frame)
    {
        game.RunFrames();
        const Vector3 toBall = glm::normalize(ball.GetPosition() - head.GetPosition());
        // Subtracting the body's own direction leaves what the head adds: 0.95 for the head and
        // 0.90 for the body give 0.05. The best frame counts, and frames in which the head does
        // worse than the body leave the value alone.
        nearest = std::max(nearest, glm::dot(head.GetForward(), toBall) - glm::dot(umpire.GetTransform().GetForward(), toBall));
    }
    EXPECT_GT(nearest, 0.03f);
}
