#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/transitions/TransitionWipe.h"

#include <functional>

class Icon;
class OpacityGroup;
class Text;

enum class TransitionId {
    None = -1,
    Four,
    Six,
    Wicket,
    ThirdUmpire,
    QzLogo,
    Review,
    FreeHit,
    ExtraInnings,
    DrinksBreak,
    PostMatchPresentation,
    ChallengeCompleted,
    ChallengeFailed
};

// Covers the screen with a short animation while the match changes to its next part. It runs in real time. A key, button or tap
// shortens it.
class TransitionController : public Component
{
    REFLECTED(TransitionController);

public:
    // `onCovered` is called once, while the screen is covered: halfway before a replay, otherwise just before it clears. In a
    // scene without transitions it is called immediately.
    static void showTransition(TransitionId id, std::function<void()> onCovered);

    // With true, the screen stays covered until this is called with false.
    static void SetIsHeld(bool isHeld);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Begin(TransitionId id);
    void Pose();
    void CallOnCovered();

    static inline Handle<TransitionController> s_Instance;

    Handle<TransitionWipe> m_Wipe;
    Handle<OpacityGroup>   m_Emblem;
    Handle<Text>           m_Number;
    Handle<Icon>           m_Sign;
    Handle<Text>           m_Caption;

    TransitionId           currentTransitionId = TransitionId::None;
    TransitionWipe::Moment m_Moment;
    std::function<void()>  m_OnCovered;
    std::int64_t           m_SceneEndedIn = -1;  // the step in which a cut scene ended last
    bool                   m_IsHeld       = false;
    bool                   m_IsHurried    = false;  // by a key, a button or a tap
};
