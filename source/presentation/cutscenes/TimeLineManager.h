#pragma once

#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneCast.h"

#include <memory>
#include <string_view>

// Beside a director: puts one timeline of content/CutScenes on the field of the running match, with its cast and props and
// without the match's displays, and clears it away again.
class TimeLineManager : public Component
{
    REFLECTED(TimeLineManager);

public:
    // Replaces the one that is showing. False, with a message in the log, if it is missing.
    [[nodiscard]] bool PlayTimeLineAnimation(std::string_view name, bool isMirrored, const CastCall& call);
    void               ForceSkipAnimation();

    Director& GetDirector() const;

private:
    std::unique_ptr<CutSceneCast> m_Cast;
};
