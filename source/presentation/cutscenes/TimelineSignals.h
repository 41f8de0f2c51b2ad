#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class VirtualCamera;

// Beside a director: does what the signals of a match's timelines ask of the scene itself, and keeps the coin of the toss
// spinning while its timeline waits for the call.
class TimelineSignals : public Component
{
    REFLECTED(TimelineSignals);

public:
    void PlaySound(const std::string& event);
    void TakeOffHeadgear(const std::string& role);
    void TakeOffBails();  // at the bowler's end
    void PullUpStumps();
    void FilmBigScreen();                           // wherever this ground has it, in place of the timeline's shots
    void TriggerParticle(const std::string& prop);  // the next burst of its ParticleRig
    void PutBack();

protected:
    void OnFrame() override;

private:
    void           Remove(GameObject* piece);
    VirtualCamera* FindShotCamera() const;

    std::vector<Handle<GameObject>> m_RemovedPieces;  // of the wickets
};
