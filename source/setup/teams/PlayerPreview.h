#pragma once

#include "engine/scenes/Component.h"
#include "ui/LivePicture.h"

#include <map>
#include <string>

// Shows the captains in their teams' kits, as live models on a canvas. The models are in a template with a camera, below its
// child "Players".
class PlayerPreview : public Component
{
    REFLECTED(PlayerPreview);

public:
    void Show(int model, int team);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    void DressModel(int model, int team);

    std::string        m_Models;   // the template: "UI/Pictures/Captains"
    std::map<int, int> m_Teams;    // by model
    LivePicture        m_Picture;  // only exists while it is visible
};
