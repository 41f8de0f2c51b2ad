/*
 * Animates a progress value with a tween that goes through PlaceAt, which sets the seam and the
 * ball from the same number.
 */
#include "ui/loading/LoadingBar.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "ui/Seam.h"

REFLECT(LoadingBar)
{
    FIELD(m_Seam);
    FIELD(m_Ball);
    FIELD(m_RollSeconds);
    FIELD(m_Value);
}

void LoadingBar::SetValue(float value)
{
    // Two tweens would set the value in turns, so the running one is stopped first.
    Tweens::Get().Stop(m_Roll);
    m_Roll = Tweens::Get().Start(
        { *this, &LoadingBar::GetValue, &LoadingBar::PlaceAt, Clamp01(value), m_RollSeconds, { .ease = Ease::Linear } });
}

void LoadingBar::PlaceAt(float value)
{
    m_Value = value;
    if (Seam* seam = m_Seam.Get())
        seam->SetFillAmount(value);
    if (UiRect* ball = m_Ball.Get())
    {
        const float way    = UiRect::Of(GetGameObject()).GetSize().x;
        const float radius = ball->GetSize().x / 2;
        ball->SetAnchors({ value, 0.5f }, { value, 0.5f });
        // Rolls without slipping, as the angle in radians is distance over radius: halfway along a
        // width of 200, a radius of 20 gives 100 / 20 = 5.
        if (radius > 0)
            ball->GetTransform().SetLocalRotation(glm::angleAxis(-value * way / radius, Vector3(0, 0, 1)));
    }
}
