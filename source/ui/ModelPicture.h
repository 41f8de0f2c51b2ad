#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <string>

// Shows a picture of 3D models on a canvas: players, gear, trophies. The models are in a template with a camera, which renders
// the picture when it is first needed. Only one picture is rendered at a time, so that it isn't lit by the lights of another.
class ModelPicture : public Component
{
    REFLECTED(ModelPicture);

public:
    void SetModels(const std::string& models);  // only while it is inactive: the next picture shows these
    // For models with different looks: `dress` changes them before the picture is rendered.
    void SetModels(const std::string& models, std::function<void(GameObject& models)> dress);
    void SetIsGrey(bool isGrey);  // also possible before there is a picture

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Take();

    std::string        m_Models;              // the template: "UI/Pictures/Batter"
    float              m_Detail      = 2;     // pixels for each pixel of the screen; more than one make smooth edges
    float              m_FadeSeconds = 0.2f;  // into sight
    bool               m_IsGrey      = false;
    bool               m_IsTaken     = false;
    Handle<GameObject> m_Studio;  // exists while the picture is rendered

    std::function<void(GameObject&)> m_Dress;
};
