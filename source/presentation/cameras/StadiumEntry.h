#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

#include <optional>

class EntryGlobe;

// The way into the stadium before the toss: around the earth to its place, through the clouds, and on a spiral from above the
// roofs down to the pitch. The player can skip it.
class StadiumEntry : public Component
{
    REFLECTED(StadiumEntry);

public:
    void CameraAnimFinished();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void showStadiumEntry(Resume resume);
    void LoadGlobe();
    void ShowMoment();

    float              m_Seconds = 5;  // of the spiral
    Handle<GameObject> m_SkipEntry;
    Handle<EntryGlobe> m_Globe;

    std::optional<Resume> m_Resume;              // set during the flight
    float                 m_Elapsed        = 0;  // seconds of the flight
    float                 m_SecondsInSpace = 0;
};
