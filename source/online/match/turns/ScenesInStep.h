#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneID.h"

#include "protocol/Value.h"

#include <map>
#include <set>
#include <string>

struct RoomEvent;
struct SeatedPlayer;

// All players of a match see the same cut scenes, together. One of them may skip a scene, for everybody; score cards go on by themselves.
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

    CutSceneID                                  m_Awaited    = CutSceneID::kNone;  // the others have been told of it
    float                                       m_AwaitedFor = 0;                  // seconds
    std::map<std::string, std::set<CutSceneID>> m_Reached;                         // by other players, since the last ball

    // Scenes come in chains, which are soon skipped as a whole. So one event tells of all of them.
    CutSceneID m_SkippedHere = CutSceneID::kNone;
    float      m_TellIn      = 0;  // seconds

    CutSceneID           m_Skipped = CutSceneID::kNone;  // by another player, with all scenes before it
    std::set<CutSceneID> m_Ended;                        // here, since the last ball
    bool                 m_IsEcho      = false;          // skipped here because somebody else did
    float                m_CardSeconds = 0;              // for which the card has been shown
};
