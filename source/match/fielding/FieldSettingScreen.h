#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/fielding/FieldEditor.h"
#include "ui/framework/Contract.h"

#include <optional>
#include <vector>

class Control;
class FieldPlacesView;
class PresetFieldingArrangement;
class Text;
class VirtualCamera;

// The screen on which the player sets the field: the ground from above, with enlarged fielders. It edits a copy, and sends a
// FieldCommand when the player confirms.
class FieldSettingScreen : public Component, public Orvel::IBackListener
{
    REFLECTED(FieldSettingScreen);

public:
    void Open();  // only if PresetFieldingArrangement::GetAccess allows it
    void Close();
    bool GetIsOpen() const { return m_Editor.has_value(); }
    void ShowTimeLeft(std::string_view words);  // of an online match

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1; }  // receives the back key before the screen of play, which would pause
    void OnBackEvent() override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnClickLeftOfFieldingMode() { StepMode(-1); }
    void OnClickRightOfFieldingMode() { StepMode(1); }
    void OnClickLeftOfFieldingType() { StepType(-1); }
    void OnClickRightOfFieldingType() { StepType(1); }
    void OnManualFieldingClick();
    void OnOkButtonClick();

    void StepMode(int step);
    void StepType(int step);
    void MovePlayer(std::size_t fielder, FielderType place);
    void OnFocusChanged(bool hasFocus);

    void ShowField();
    void ShowAdvice();
    void FitCamera();
    void DisplayInformation(std::string_view message);

    Handle<PresetFieldingArrangement> m_Field;
    Handle<VirtualCamera>             m_FieldingCamera;
    Handle<GameObject>                m_View;  // everything that is visible only while the screen is open
    Handle<FieldPlacesView>           m_Ground;
    Handle<Control>                   m_FirstControl;
    Handle<Text>       m_ModeText, m_TypeText, m_AdviceText, m_PlaceText, m_OutsideText, m_InformationText, m_TimeText;
    Handle<GameObject> m_ManualMark, m_Restrictions, m_PowerPlay, m_InfoImage;

    std::optional<FieldEditor> m_Editor;
    std::vector<Vector3>       m_FielderScales;  // their scales during play
    float                      m_InformationSeconds = 0;
};
