#include "presentation/sounds/MatchSounds.h"

#include "core/sound/SoundManager.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

// His calls are in Hindi, and online the opponent hears them too.
TEST(MatchSounds, OnlineOnlyIndiasKeeperCallsOutToHisSpinner)
{
    TestGame     game;
    GameManager& manager = game.GetManager();
    manager.SetUpQuickMatch();
    GamePlayController& play = GameObject::Create("Play").Add<GamePlayController>();
    play.GetGameObject().Add<MatchSounds>();
    game.RunFrames();
    play.OnStadiumLoaded();
    MatchInfo& match                  = *play.GetMatchInfo();
    match.GetInnings().TeamBallsFaced = 9;
    match.GetCurrentBowler()->type    = Defines::BowlerType::kLegSpin;

    constexpr int Australia = 0, India = 2;
    for (const bool isOnline : { false, true })
        for (const int team : { Australia, India })
        {
            match.laws.isOnline = isOnline;
            match.opponentTeam  = team;
            SoundManager::Instance().KeeperInstruction(0, false);  // he may speak again
            MatchEvents::Get().onBallArmed.Call();
            EXPECT_EQ(SoundManager::Instance().isSoundPlaying(SoundEventID::SFX_Instruction), team == India) << isOnline;
            SoundManager::Instance().StopSound(SoundEventID::SFX_Instruction);
        }
}
