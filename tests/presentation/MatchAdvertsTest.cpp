#include "presentation/adverts/MatchAdverts.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/Stages.h"
#include "presentation/adverts/AdTextureLoader.h"
#include "presentation/adverts/StartSession.h"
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

TEST(StadiumAdverts, OneSessionServesTheBoardsOfEveryMatch)
{
    constexpr std::size_t BoardsMaterial = 2;

    TestGame   game({ .frameSeconds = 0.1 });
    const auto loadBoards = [&] {
        game.LoadScene("ComputerMatch");
        GameObject::Create("Adverts").Add<StartSession>();
        game.RunSeconds(0.5f);
        Drawable* stands = GameObject::FindFirst<AdTextureLoader>(true)->GetComponent<Drawable>();
        return stands->GetMaterial(BoardsMaterial)->GetTexture("_BaseMap");
    };
    const std::shared_ptr<Texture> first = loadBoards();
    EXPECT_EQ(first, StartSession::GetCreatives());
    EXPECT_EQ(loadBoards(), first);
}
