#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneCast.h"

#include <memory>
#include <string_view>

// Stands on the object of a director: plays a timeline of content/CutScenes on the field of the running match, with its actors
// and props and without the match's HUD, and cleans up afterwards.
class TimeLineManager : public Component
{
    REFLECTED(TimeLineManager);

public:
    // Replaces the current one. False, with a message in the log, if the timeline is missing.
    [[nodiscard]] bool PlayTimeLineAnimation(std::string_view name, bool isMirrored, const CastCall& call);
    void               ForceSkipAnimation();

    // For a scene that comes often, and for which play waits: shows one of its shots, and leaves out the rest.
    void ShowOneShot();

    Director& GetDirector() const;

private:
    std::unique_ptr<CutSceneCast> m_Cast;
};
