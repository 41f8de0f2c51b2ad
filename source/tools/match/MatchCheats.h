#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;
enum class CrowdReactionType;

// Cheats for testers during a match. With --developer, six taps in the top left corner show or hide them.
class MatchCheats : public Component
{
    REFLECTED(MatchCheats);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnInGameCheatControlClick();
    void IncreaseTimeScale() { ChangeTimeScale(1); }  // of the ball's flight
    void DecreaseTimeScale() { ChangeTimeScale(-1); }
    void ChangeTimeScale(float steps);
    void NextAction();
    void ChangeArm();
    void ChangeSide();
    void SimulateChase(int result);  // a ForcedResult
    void NextThrow();                // chooses the next ThrowType for all fielders
    void AskThirdUmpire();           // for every run-out, or for none
    void DropCatches();              // every one, or as usual
    void NextCrowdReaction();
    void ReloadFielderData();

    Handle<GameObject> inGameCheatControlButton;
    Handle<GameObject> CheatPanelParent;
    Handle<Text>       m_ReadOut;
    int                count = 0;
    CrowdReactionType  m_Crowd{};  // the last one that was asked for
};
