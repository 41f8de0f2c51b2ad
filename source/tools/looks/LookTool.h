#pragma once

#include "data/tables/PlayerDetails.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <string>
#include <vector>

class ClipStage;
class ColorAdjustments;
class DropDown;
class Image;
class InputField;
class Material;
class Slider;
class Text;

// Dresses a model as any player of any squad. The panel calls the private methods; each change dresses him again.
class LookTool : public Component
{
    REFLECTED(LookTool);

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    void OnTeamSelectionChange();
    void OnPlayerSelectionChange();
    void OnStyleChange();  // face, hair, beard or headgear
    void OnWrite();        // the typed name on his shirt
    void OnGroundChange();
    void OnSliderChange();
    void BakeJersey();  // in colours that no team has
    void ColorPicker();

    const std::vector<PlayerDetails>& GetSquad() const;
    void                              ChooseMode() const;
    void                              Wear();

    Handle<GameObject> m_Model;
    Handle<ClipStage>  m_Stage;
    Handle<DropDown>   m_Squad, m_Player, m_Face, m_Hair, m_Beard, m_Cap;
    Handle<DropDown>   m_GameMode, m_MatchType, m_Tournament, m_Ground, m_Time;
    Handle<InputField> m_Name;
    Handle<Slider>     m_Turn, m_Body, m_Smoothness, m_Value, m_Hue, m_Saturation, m_Contrast;
    Handle<Text>       m_PlayerText, m_TintText;
    Handle<Image>      m_Swatch;

    Handle<ColorAdjustments> m_ColorAdjust;

    std::vector<std::string>  m_TeamNames;  // of the squads' files
    PlayerDetails             m_Shown;
    std::shared_ptr<Material> m_Jersey;
    bool                      m_IsSetting = false;  // code is moving the controls, so their events are ignored
};
