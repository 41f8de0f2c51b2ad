/*
 * Lets its rect glide between its position on enabling and a place one screen width to a random
 * side, until it is disabled.
 */
#include "ui/animation/MoveLeft.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

REFLECT(MoveLeft)
{
    FIELD(m_TimeTakenToTravelAcross);
}

void MoveLeft::OnEnable()
{
    UiRect&       rect = UiRect::Of(GetGameObject());
    // Either side has about the same chance, and y stays as it is.
    const Vector2 side{ Canvas::GetScreenUnits().x * (Random::Other().Part() > 0.5f ? -1.0f : 1.0f), rect.GetPosition().y };
    Tweens::Get().Start(
        [&rect] { return rect.GetPosition(); }, side, m_TimeTakenToTravelAcross,
        [&rect](Vector2 place) { rect.SetPosition(place); },
        { .ease = Ease::InOutSine, .loops = -1, .loop = TweenOptions::Loop::BackAndForth, .target = &rect, .group = this });
}

void MoveLeft::OnDisable()
{
    // The loops are endless, so the tween would otherwise go on moving the rect.
    Tweens::Get().StopGroup(this);
}
