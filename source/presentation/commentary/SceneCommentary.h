#pragma once

#include "engine/scenes/Component.h"

#include <string_view>

enum class CutSceneID;
struct CutSceneStart;

// Plays the commentary for the cut scenes of a match.
class SceneCommentary : public Component
{
    REFLECTED(SceneCommentary);

protected:
    void OnCreate() override;

private:
    void OnBegan(const CutSceneStart& scene);
    void OnSignal(CutSceneID scene, std::string_view signal);
    void OnEnded(CutSceneID scene);
};
