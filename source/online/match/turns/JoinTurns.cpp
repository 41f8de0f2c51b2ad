#include "online/match/turns/JoinTurns.h"

#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "online/buffs/MatchBuffs.h"
#include "online/buffs/UIMultiplayerIngameBuffPanel.h"
#include "online/match/turns/FairPlay.h"
#include "online/match/turns/FieldClock.h"
#include "online/match/turns/OnlinePause.h"
#include "online/match/turns/OnlineToss.h"
#include "online/match/turns/ScenesInStep.h"
#include "online/match/turns/TurnTimers.h"
#include "online/play/PingStatusView.h"
#include "online/play/WaitingView.h"
#include "ui/framework/ResuableUIContainer.h"

void JoinTurns(GamePlayController& play)
{
    GameObject& match = play.GetGameObject();
    match.Add<OnlineToss>();
    match.Add<TurnTimers>().Join(play);
    match.Add<WaitingView>();
    match.Add<OnlinePause>();
    match.Add<FieldClock>();
    match.Add<ScenesInStep>();
    match.Add<FairPlay>();

    MatchBuffs::Instance().ConsumeMultiplayerBuff();
    ResuableUIContainer::Show<UIMultiplayerIngameBuffPanel>();
    ResuableUIContainer::Show<PingStatusView>()->MoveLeft();
}
