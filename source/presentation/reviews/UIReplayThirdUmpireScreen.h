#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/gameplay/Stages.h"

#include <array>

// Shows the third umpire's decision on a run-out or stumping: the last moments again, frozen when the wicket is broken, then
// the decision on the stadium's big screen. The match waits for it at Stage::Decision.
class UIReplayThirdUmpireScreen : public Component
{
    REFLECTED(UIReplayThirdUmpireScreen);

protected:
    void OnStart() override;
    void OnStep() override;

private:
    void    OnDecision(Resume resume);
    Routine Run(Resume resume);
    Routine Replay(bool isStumping);
    Routine ShowDecision(bool isOut);

    Handle<GameObject> m_ThirdUmpireMark;
    Handle<GameObject> m_Waiting;  // active from the replay to the decision

    // About the wicket that was last broken in live play
    std::array<bool, 2> m_WasBroken{};  // the wicket at the bowler's end, and the striker's
    bool                m_IsAtStrikersEnd = false;
    float               m_BrokenAt        = 0;  // seconds after the release
};
