#include "presentation/adverts/MatchAdverts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/Stages.h"
#include "telemetry/ads/OfflineAds.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

// Adverts follow the score cards, which a match without screens leaves out.
class InstantScreens : public Component, public ScreenPresenter
{
public:
    void ShowScoreCard(ScoreCardEvent, Resume done) override { done(); }
    void ShowSummary(Resume done) override { done(); }
    void ShowSelection(Resume done) override { done(); }
    void ShowPlay() override {}
    void ShowResult() override {}
};

REFLECT(InstantScreens)
{}

TEST(MatchAdverts, OneComesAfterAnOverAndPlayGoesOnWhenItHasClosed)
{
    TestGame game({ .frameSeconds = 0.1 });
    game.GetProfile().noOfOveruserPlayed = 100;
    game.LoadScene("ComputerMatch");
    GamePlayController::Instance()->GetPresenters().screens = &GameObject::Create("Screens").Add<InstantScreens>();
    int balls                                               = 0;
    MatchEvents::Get().onRunUp.Add(GameObject::Create("Adverts").Add<MatchAdverts>(), [&](auto&&...) { ++balls; });

    ASSERT_TRUE(game.RunUntil(&ResuableUIContainer::GetIsShown<OfflineAds>, 300));
    const int ballsBefore = balls;
    EXPECT_GE(ballsBefore, 6);
    game.RunSeconds(4);
    EXPECT_EQ(balls, ballsBefore);
    EXPECT_TRUE(game.RunUntil([&] { return balls > ballsBefore; }, 30));
}
