#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneID.h"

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
    void SkipIfCurrent();
    void TurnCards(float seconds);

    CutSceneID m_Skipped     = CutSceneID::kNone;  // by another player, who may have been a little ahead
    bool       m_IsEcho      = false;              // skipped here because somebody else did
    float      m_CardSeconds = 0;                  // for which the card has been shown
};
