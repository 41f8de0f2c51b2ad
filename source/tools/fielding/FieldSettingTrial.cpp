/*
 * Starts a match with fixed teams and settings, and waits for it to begin before setting an
 * attacking field on the ground and in the UI. OnFreeHit then edits the info of the match in play.
 */
#include "tools/fielding/FieldSettingTrial.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/reflection/Reflect.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

REFLECT(FieldSettingTrial)
{
    HookOrder(-3);  // before MatchOpening, which would set up a match of its own
    METHOD(OnFreeHit);
}

void FieldSettingTrial::OnStart()
{
    GameManager::Instance()->SetMatchEntry(
        { .userTeam = 2, .opponentTeam = 0, .matchSettings = MatchSettings{ .overs = 5, .difficulty = "MEDIUM" } });
    // Set from the event because no match has been set up when this OnStart runs.
    MatchEvents::Get().onMatchBegun.Add(*this, [](const MatchInfo&) {
        GamePlayController::Instance()->GetPresetFieldingArrangement()->SetFieldingArrangementOnGroundAndUi(
            0, PresetFieldingMode::kFieldingAttacking);
    });
}

void FieldSettingTrial::OnFreeHit()
{
    MatchInfo& match       = *GamePlayController::Instance()->GetMatchInfo();
    match.isFreehit        = true;
    match.iScoreInLastBall = 0;
}
