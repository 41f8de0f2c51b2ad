#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class VirtualCamera;

// Stands on the object of a director: handles the signals of a match's timelines that change the scene, and keeps the coin of
// the toss spinning while the timeline waits for the call.
class TimelineSignals : public Component
{
    REFLECTED(TimelineSignals);

public:
    void PlaySound(const std::string& event);
    void TakeOffHeadgear(const std::string& role);
    void TakeOffBails();  // at the bowler's end
    void PullUpStumps();
    void FilmBigScreen();                           // wherever this stadium has it; replaces the timeline's camera
    void TriggerParticle(const std::string& prop);  // the next effect of the ParticleRig
    void PutBack();

protected:
    void OnFrame() override;

private:
    void           Remove(GameObject* piece);
    VirtualCamera* FindShotCamera() const;

    std::vector<Handle<GameObject>> m_RemovedPieces;  // parts of the wickets
};
