#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneID.h"

#include "protocol/Value.h"

#include <map>
#include <set>
#include <string>

struct RoomEvent;
struct SeatedPlayer;

// Shows cut scenes to all players of a match at the same time, so a scene that isn't skipped also ends everywhere without a
// message. One player may skip it for everybody; score cards continue automatically. Somebody who returns during a scene goes on
// with the next ball.
class ScenesInStep : public Component
{
    REFLECTED(ScenesInStep);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    bool GetMayBegin(CutSceneID scene);
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void OnSkipped(CutSceneID scene);
    void OnEvent(const RoomEvent& event);
    void TellSkipped(float seconds);
    void SkipUpTo();
    void TurnCards(float seconds);

    CutSceneID                                  m_Awaited    = CutSceneID::kNone;  // this device is ready for it
    float                                       m_AwaitedFor = 0;                  // seconds
    std::map<std::string, std::set<CutSceneID>> m_Reached;  // scenes that other players have reached since the last ball

    // Several scenes in a row are often skipped quickly, so one event reports all of them.
    CutSceneID m_SkippedHere = CutSceneID::kNone;
    float      m_TellIn      = 0;  // seconds

    CutSceneID           m_Skipped = CutSceneID::kNone;  // the last scene that another player has skipped, with all before it
    std::set<CutSceneID> m_Ended;                        // scenes that have ended on this device since the last ball
    bool                 m_IsEcho      = false;          // skipped because another player has skipped it
    bool                 m_IsSkipped   = false;          // the scene that ends next
    double               m_SeenAt      = -1;             // when the last scene ended that wasn't skipped, in real seconds
    float                m_CardSeconds = 0;              // how long the card has been shown
};
