#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
class Text;

// Plays a movement again when P is pressed, to find the place where a catch is taken or dropped.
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

// Shows a batsman's bending back during a shot as a curve over time. It moves no figure.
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
    float            m_Seconds = 0;  // since the start of the movement
    float            m_Degrees = 0;
};
