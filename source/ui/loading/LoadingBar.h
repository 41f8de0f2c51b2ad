#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

class Seam;
class UiRect;

// A progress bar: a ball rolls along a seam, which grows behind it.
class LoadingBar : public Component
{
    REFLECTED(LoadingBar);

public:
    float GetValue() const { return m_Value; }
    void  SetValue(float value);  // 0 to 1; the ball rolls there
    void  PlaceAt(float value);   // without the animation

protected:
    void OnEnable() override { PlaceAt(m_Value); }

private:
    Handle<Seam>   m_Seam;
    Handle<UiRect> m_Ball;
    float          m_RollSeconds = 0.2f;
    float          m_Value       = 0;  // as it is shown
    TweenId        m_Roll        = TweenId::None;
};
