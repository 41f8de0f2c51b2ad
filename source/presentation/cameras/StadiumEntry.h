#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

#include <optional>

// The flight into the stadium before the toss: a spiral from above the roofs down to the pitch. It can be skipped.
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

    std::optional<Resume> m_Resume;  // while it flies
    float                 m_Part = 0;
};
