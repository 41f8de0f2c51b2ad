#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class FieldSettingScreen;
class GamePlayController;
class Image;
class OpacityGroup;
class Text;
struct FieldChanged;

// The field map in a corner of the screen: all players, the ball, and the name of the field. For the bowling player it is also
// the button that opens the field screen.
class FieldingArrangement : public Component
{
    REFLECTED(FieldingArrangement);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnButtonClick();
    void OnFieldChanged(const FieldChanged& change);

    void ShowPlayers(const GamePlayController& play);
    void ShowDot(std::size_t dot, const GameObject* object);
    void ShowHighlight();

    Handle<FieldSettingScreen> m_Screen;
    Handle<Image>              m_Ground;     // takes the taps
    Handle<GameObject>         m_Dots;       // fielders, bowler, keeper, batsmen, and the ball
    Handle<GameObject>         m_EditMark;   // visible while the field can be changed
    Handle<OpacityGroup>       m_Highlight;  // after a change by the computer
    Handle<OpacityGroup>       m_HighlightCaption;
    Handle<GameObject>         m_Name;  // with m_FieldText
    Handle<Text>               m_FieldText;

    bool  m_IsFromKeepersEnd = false;
    float m_HighlightSeconds = 0;  // seconds left of the highlight
};
