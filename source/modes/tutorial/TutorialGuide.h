#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"
#include "modes/tutorial/TutorialLessons.h"

#include <string>
#include <vector>

class Image;
class Text;
class TutorialDirector;
class UiRect;

// Shows what a step of the lesson asks for: darkens the screen, except for the control that is needed, and shows a hint where
// there is room. A hand shows the tap or the swipe.
class TutorialGuide : public Component
{
    REFLECTED(TutorialGuide);

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void                     OnLessonStep(GameplayTutorialState previous, GameplayTutorialState step);
    std::vector<std::string> GetControls(GameplayTutorialState step) const;
    float                    GetSwipeDegrees(GameplayTutorialState step) const;
    std::string              GetHint(GameplayTutorialState step) const;
    void                     Lift(const std::string& control);
    void                     ReleaseControls();
    void                     FadeBlocker();
    float                    GetSwipePart() const;
    float                    GetDragPart() const;
    void                     ShowSwipe();
    void                     PointAt(UiRect& target);
    void                     PlaceHint(UiRect* target);
    void                     ShowSkip();
    void                     OnSkip();
    void                     AskToSkip();

    Handle<TutorialDirector> m_Director;
    Handle<Image>            m_Blocker;
    Handle<UiRect>           m_Hint;
    Handle<Text>             m_HintText;
    Handle<UiRect>           m_Hand;
    Handle<UiRect>           m_Swipe;  // an arrow that fills from its start
    Handle<Image>            m_SwipeFill;
    Handle<GameObject>       m_TargetMark;  // on the pitch
    Handle<GameObject>       m_Skip;

    GameplayTutorialState           m_Step = GameplayTutorialState::NONE;
    std::vector<Handle<GameObject>> m_Lifted;
    float                           m_Seconds     = 0;  // since the step began
    bool                            m_WasAsking   = false;
    TweenId                         m_BlockerFade = TweenId::None;
};
