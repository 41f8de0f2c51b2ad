#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/batting/BattingStatus.h"
#include "match/umpiring/SignalChoice.h"
#include "match/umpiring/UmpireAnimation.h"
#include "match/umpiring/UmpireSignal.h"

#include <array>
#include <memory>
#include <vector>

class Animator;
struct Clip;

// Both umpires. After every over they change ends; when a ball is dead, they show what it was, and then the match goes on.
class UmpireController : public Component
{
    REFLECTED(UmpireController);

public:
    using UmpireSignal   = ::UmpireSignal;
    using Animationindex = ::UmpireAnimation;
    using UmpireType     = ::UmpireType;

    GameObject* GetUmpireObject(UmpireType type) const { return GetUmpire(type).object.Get(); }
    Animator*   GetUmpireAnimator(UmpireType type) const { return GetUmpire(type).animator.Get(); }
    void        SetUmpireObjectActive(bool isActive);

    void Reset();                  // before every ball
    void SetBothUmpirePosition();  // by the striker's hand, too
    void SetSquareLegUmpirePos(bool isRightHanded);

    void OnBowlingStarted();
    void OnTransitionToStanceAnimation();
    void PlayAnimation(Animationindex animation, UmpireType type);

    // Shown one after the other, once a ball; then the ball ends.
    void    SetUmpireSignals(std::vector<UmpireSignal> signals, BattingStatus outType, UmpireType type, float delay);
    Routine Signal(UmpireCall call, float delay);  // the same for a caller who waits, and ends the ball himself
    void    Skip();
    bool    GetWasSkipped() const { return skipped; }
    bool    GetIsSignalling() const { return m_IsSignalling; }

protected:
    void OnCreate() override;

private:
    struct Umpire
    {
        Handle<GameObject> object;
        Handle<Animator>   animator;
        Vector3            place    = Zero;  // where the first of his kind stands, in the file
        Quaternion         rotation = NoRotation;
    };

    const Umpire& GetUmpire(UmpireType type) const;
    Routine       Show(std::vector<UmpireSignal> signals, BattingStatus outType, UmpireType type, float delay);
    void          FilmUmpire(bool isFilmed);
    void          EndBall();
    void          OnAnimationFinished();

    std::array<Umpire, 2>           m_Umpires;
    std::vector<Handle<GameObject>> m_Views;  // of the one who signals: one of them each time
    std::vector<Vector3>            m_ViewPlaces;
    std::shared_ptr<Clip>           squareLegUmpireIdleClip;
    int                             bowlerEndUmpireIndex   = 0;
    bool                            mb_IsAnimationFinished = false;
    bool                            m_IsSignalling         = false;
    bool                            skipped                = false;
};
