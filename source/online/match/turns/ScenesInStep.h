#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <set>

struct RoomEvent;
struct SeatedPlayer;

// All players of a match see the same cut scenes. One of them may skip a scene, for everybody; score cards go on by themselves.
class ScenesInStep : public Component
{
    REFLECTED(ScenesInStep);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnSkipped(CutSceneID scene);
    void OnEvent(const RoomEvent& event);
    void TellSkipped(float seconds);
    void SkipUpTo();
    void TurnCards(float seconds);

    // Scenes come in chains, which are soon skipped as a whole. So one event tells of all of them.
    CutSceneID m_SkippedHere = CutSceneID::kNone;
    float      m_TellIn      = 0;  // seconds

    CutSceneID           m_Skipped = CutSceneID::kNone;  // by another player, with all scenes before it
    std::set<CutSceneID> m_Ended;                        // here, since the last ball
    bool                 m_IsEcho      = false;          // skipped here because somebody else did
    float                m_CardSeconds = 0;              // for which the card has been shown
};
