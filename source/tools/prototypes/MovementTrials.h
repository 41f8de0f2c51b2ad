#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
class Text;

// Plays a movement again at each press of P, to find where a catch is taken or dropped.
class FetchCatchDropPointPos : public Component
{
    REFLECTED(FetchCatchDropPointPos);

protected:
    void OnFrame() override;

private:
    void Play();

    Handle<Animator> m_Animator;
    std::string      m_AnimName;
};

// How far a batsman's back bends in a shot, as a curve over time. Nothing is turned by it.
class SpineBendTrial : public Component
{
    REFLECTED(SpineBendTrial);

protected:
    void OnFrame() override;

private:
    enum class Shot { LegGlance, Pull, Hook };

    void TriggerLegglanceIKAnim() { Begin(Shot::LegGlance); }
    void TriggerPullIKAnim() { Begin(Shot::Pull); }
    void TriggerHookIKAnim() { Begin(Shot::Hook); }
    void Begin(Shot shot);

    Handle<Animator> m_Batsman;
    Handle<Text>     m_AngleText;
    Shot             m_Shot    = Shot::LegGlance;
    bool             m_IsBent  = false;
    float            m_Seconds = 0;  // since it began
    float            m_Degrees = 0;
};
