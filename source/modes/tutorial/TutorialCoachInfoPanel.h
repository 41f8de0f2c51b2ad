/*
 * Declares the panel that shows the current lesson's text and rewards and reports the Next button
 * to GameplayTutorial.
 */
#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/tutorial/TutorialLessons.h"

class Control;
class Text;
class UIRewardItem;

// The coach's panel, which opens each lesson and ends the last one.
class TutorialCoachInfoPanel : public Component
{
    REFLECTED(TutorialCoachInfoPanel);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnLessonStep(GameplayTutorialState previous, GameplayTutorialState step);
    void Show();
    void OnNext();

    // Shown and hidden as a whole; this component itself stays active to go on listening.
    Handle<GameObject>   m_Panel;
    Handle<Text>         m_Title;
    Handle<Text>         m_Description;
    Handle<GameObject>   m_Rewards;
    // Cloned once for each reward.
    Handle<UIRewardItem> m_Sample;
    Handle<Control>      m_Next;
};
