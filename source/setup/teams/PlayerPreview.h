#pragma once

#include "engine/scenes/Component.h"
#include "ui/LivePicture.h"

#include <map>
#include <string>

// Captains in their teams' kits, alive on a canvas. The models stand in a template with a camera, below its child "Players".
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
    LivePicture        m_Picture;  // only while it is seen
};
