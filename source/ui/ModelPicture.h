#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <string>

class Camera;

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
    // With `keepsModels`: gives their animators the trigger "TriggerOn" or "TriggerOff", and shows how they move.
    void SetIsMoving(bool isMoving);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Take();
    Routine ShowMoving(Camera& camera);
    void    Animate();

    std::string        m_Models;               // the template: "UI/Pictures/Batter"
    float              m_Detail      = 2;      // pixels for each pixel of the screen; more than one make smooth edges
    float              m_FadeSeconds = 0.2f;   // into sight
    bool               m_KeepsModels = false;  // they may move, so they need a place apart from those of all other pictures
    bool               m_IsMoving    = false;
    float              m_StillFor    = 0;  // seconds in which they were seen to stop
    bool               m_IsGrey      = false;
    bool               m_IsTaken     = false;
    Handle<GameObject> m_Studio;  // exists while the picture is rendered, or as long as it can move

    std::function<void(GameObject&)> m_Dress;
};
