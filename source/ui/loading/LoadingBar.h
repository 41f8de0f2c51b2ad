#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

class Seam;
class UiRect;

// How far something has come: a ball rolls along the seam that it sews.
class LoadingBar : public Component
{
    REFLECTED(LoadingBar);

public:
    float GetValue() const { return m_Value; }
    void  SetValue(float value);  // 0 to 1; it rolls there
    void  PlaceAt(float value);   // without rolling

protected:
    void OnEnable() override { PlaceAt(m_Value); }

private:
    Handle<Seam>   m_Seam;
    Handle<UiRect> m_Ball;
    float          m_RollSeconds = 0.2f;
    float          m_Value       = 0;  // as it is seen
    TweenId        m_Roll        = TweenId::None;
};
