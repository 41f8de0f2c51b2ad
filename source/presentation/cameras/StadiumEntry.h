#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

#include <optional>

// The camera's flight into the stadium before the toss: a spiral from above the roofs down to the pitch. The player can skip
// it.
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

    float              m_Seconds = 5;
    Handle<GameObject> m_SkipEntry;

    std::optional<Resume> m_Resume;  // set during the flight
    float                 m_Part = 0;
};
