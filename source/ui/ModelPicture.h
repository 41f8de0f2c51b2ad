#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <string>

// Shows 3D models on a canvas: players, gear, trophies. They stand in a template with a camera of their own, which takes
// the picture when it is first needed. One picture is taken at a time, so that none sees another's lamps.
class ModelPicture : public Component
{
    REFLECTED(ModelPicture);

public:
    void SetModels(const std::string& models);  // while it is inactive: its next picture shows these
    // The same models look different each time: `dress` changes them before the picture is taken.
    void SetModels(const std::string& models, std::function<void(GameObject& models)> dress);
    void SetIsGrey(bool isGrey);  // also before the picture is taken

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Take();

    std::string        m_Models;              // the template: "UI/Pictures/Batter"
    float              m_Detail      = 2;     // pixels for each of the screen's: more than one make smooth edges
    float              m_FadeSeconds = 0.2f;  // into sight
    bool               m_IsGrey      = false;
    bool               m_IsTaken     = false;
    Handle<GameObject> m_Studio;  // while the picture is taken

    std::function<void(GameObject&)> m_Dress;
};
