#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "online/match/turns/Countdown.h"
#include "online/match/turns/MPTimerPanel.h"
#include "setup/prematch/Toss.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"

#include <gtest/gtest.h>

using Defines::TossResult;

// Fifteen seconds for a choice: a face for the first half, then digits, and the choice is made just before the end.
TEST(Turns, ThePlayerSeesHisLastSeconds)
{
    struct Case
    {
        float at;
        int   digit;
        bool  isShown;
    };
    constexpr Case Cases[] = { { 0.5f, -1, true }, { 7.4f, -1, true }, { 7.6f, 5, true },
                               { 8.9f, 4, true },  { 10.3f, 3, true }, { 11.6f, 2, true },
                               { 13.0f, 1, true }, { 14.3f, 0, true }, { 14.7f, 0, false } };

    Countdown time;
    time.Start({ .delay = 5, .seconds = 15 });
    EXPECT_FALSE(time.Step(4.9f));
    EXPECT_FALSE(time.GetIsShown());
    EXPECT_FALSE(time.Step(0.1f));
    float now = 0;
    for (const Case& c : Cases)
    {
        SCOPED_TRACE(c.at);
        EXPECT_FALSE(time.Step(c.at - now));
        now = c.at;
        EXPECT_EQ(time.GetDigit(), c.digit);
        EXPECT_EQ(time.GetIsShown(), c.isShown);
    }
    time.SetIsPaused(true);
    EXPECT_FALSE(time.Step(100));
    time.SetIsPaused(false);
    EXPECT_TRUE(time.Step(0.25f));
    EXPECT_FALSE(time.Step(100)) << "a choice is made once";
}

TEST(Turns, WhoCallsTheTossWinsAlmostEverySecondOne)
{
    Random random(11);
    int    won = 0;
    for (int i = 0; i < 10'000; ++i)
    {
        const TossResult toss = DrawTossBetweenPlayers(random);
        won += GetHasUserWonToss(toss);
        EXPECT_NE(GetHasUserWonToss(toss), GetHasUserWonToss(ChangeTossResultForOpponent(toss)));
    }
    EXPECT_NEAR(won / 100.0, 49, 1.5);
}

// Partners talk most while they choose, when four cards fill the place of their words. In play there is room below them.
TEST(Turns, WhatAPartnerSaysIsShownOnceThereIsRoom)
{
    TestGame   game({ .start = TestGame::Start::Manager });
    auto&      panel     = *ResuableUIContainer::Show<Orvel::UI::MPTimerPanel>();
    auto&      words     = *panel.GetGameObject().FindBelow("Message");
    const auto showCards = [&panel](bool areShown) {
        for (std::size_t i = 0; i < panel.GetCardCount(); ++i)
            panel.GetCard(i).GetGameObject().SetActive(areShown);
    };
    for (const bool areCardsGone : { true, false })
    {
        SCOPED_TRACE(areCardsGone);
        showCards(true);
        panel.SetAnimationState(1);
        game.RunSeconds(1);
        panel.ShowMessage("Harriers", "Bowl him a yorker", true);
        game.RunSeconds(15);
        EXPECT_FALSE(words.GetIsActive());
        if (areCardsGone)
            showCards(false);
        else
            panel.SetAnimationState(0);
        game.RunSeconds(2);
        EXPECT_TRUE(words.GetIsActive());
        const float belowCards = UiRect::Of(*words.GetParent()).GetCenterInWorld().y - UiRect::Of(words).GetCenterInWorld().y;
        EXPECT_EQ(belowCards > 1, !areCardsGone);
        game.RunSeconds(5);
        EXPECT_FALSE(words.GetIsActive());
    }
}
