#pragma once

#include "engine/scenes/Component.h"

#include <memory>
#include <string_view>
#include <vector>

class MatchInfo;

// Keeps the models of extras and the faces of both elevens in memory, so that a scene with many people starts without loading
// them.
class Wardrobe : public Component
{
    REFLECTED(Wardrobe);

public:
    static std::string_view GetModelPath(std::string_view role, bool isPlayer);  // the template of an extra

protected:
    void OnCreate() override;

private:
    void KeepFaces(const MatchInfo& match);

    static inline std::string_view s_Presenter = "Props/Presenter";  // for this match

    std::vector<std::shared_ptr<void>> m_Kept;
};
