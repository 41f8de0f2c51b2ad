#pragma once

#include "engine/scenes/Component.h"

#include <optional>
#include <string>
#include <vector>

// A figure of the viewer that plays the clips of certain folders.
class ClipRole : public Component
{
    REFLECTED(ClipRole);

public:
    const std::vector<std::string>& GetFolders() const { return m_Folders; }
    bool                            GetIsMirrored() const { return m_IsMirrored; }
    std::optional<float>            GetRunsUpTo() const { return m_RunsUpTo; }

private:
    std::vector<std::string> m_Folders;  // below content/Clips
    bool                     m_IsMirrored = false;
    std::optional<float>     m_RunsUpTo;  // where along the pitch clips with a run-up meet the ball
};
