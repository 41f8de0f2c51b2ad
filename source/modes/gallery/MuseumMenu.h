#pragma once

#include "engine/Handle.h"
#include "ui/framework/State.h"

#include <string>
#include <vector>

class Button;
class FTUEInstructionPanel;
class GameObject;
class MuseumClickableShowcase;
class MuseumItems;
class Text;
class VirtualCamera;

// The interface of the gallery: the sticks, the button for the nearest exhibit, its description, and the tour of a new visitor.
class MuseumMenu : public Orvel::UI::State
{
    REFLECTED(MuseumMenu);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnDispose() override;

private:
    enum class View { Walking, Reading, Focus };

    void SwitchTo(View view);

    void OnInteract();
    void OnClaim();
    void OnView();
    void OnLeaveFocus();
    void OnNextHint();  // a tap during the first steps of the tour

    void ShowCoins();
    void ShowItem();
    void WriteDescription(float seconds);

    void CheckFTUE();
    void BeginTour();
    void UpdateFTUEState(int step);
    void ReportStep(int step);
    void ResetFTUE();
    void PointAt(GameObject* button);

    Handle<MuseumItems>          m_Items;
    Handle<GameObject>           m_Sticks;
    Handle<Text>                 m_Amount;  // of the coins
    Handle<GameObject>           m_InteractButton;
    Handle<GameObject>           m_InfoPanel;
    Handle<Text>                 m_TitleText;
    Handle<Text>                 m_DescText;
    Handle<GameObject>           m_ClaimArea;
    Handle<Button>               m_ClaimBtn;
    Handle<Text>                 m_ReqCoinsText;
    Handle<GameObject>           m_ClaimText;
    Handle<GameObject>           m_InsuffCoinText;
    Handle<GameObject>           m_ViewBtn;
    Handle<GameObject>           m_FocusView;
    Handle<VirtualCamera>        m_FocusCamera;
    Handle<GameObject>           m_FtuePanel;
    Handle<FTUEInstructionPanel> m_FtueInstructionPanel;
    Handle<GameObject>           m_FtueHandPointer;

    std::vector<Handle<GameObject>> m_FtueArrowPointers;  // point to the sticks

    View                            m_View = View::Walking;
    Handle<MuseumClickableShowcase> m_Showcase;
    std::string                     m_LastItem;
    float                           m_WrittenSeconds = 0;
    bool                            m_IsWelcoming    = false;  // the popup before the tour is open
    int                             m_FtueState      = -1;
    double                          m_StepSeconds    = 0;  // the time at which the tour's step began
};
