/*
 * Turns a card by scaling its width from 1 to 0, changing its content, and scaling back from 0 to
 * 1, each in half the time. The card is held by a Handle and tested again after each wait, because
 * it can be destroyed in between.
 */
#include "online/shops/TurnCard.h"

#include "engine/Handle.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"

namespace
{
Routine TurnCardHalf(Handle<GameObject> card, float seconds, float from, float to)
{
    for (float passed = 0; passed < seconds && card; passed += Clock::Get().GetUnscaledFrameSeconds())
    {
        card.Get()->GetTransform().SetLocalScale({ Lerp(from, to, passed / seconds), 1, 1 });
        co_await NextPass();
    }
    // The loop ends without reaching `to` exactly, so the final width is set here. With 0 seconds
    // the loop is skipped and this is the only step.
    if (card)
        card.Get()->GetTransform().SetLocalScale({ to, 1, 1 });
}

Routine TurnCardOver(Handle<GameObject> card, float seconds, std::function<void()> atHalf)
{
    co_await TurnCardHalf(card, seconds / 2, 1, 0);
    if (!card)
        co_return;
    atHalf();
    co_await TurnCardHalf(card, seconds / 2, 0, 1);
}
}

Routine TurnCard(GameObject& card, float seconds, std::function<void()> atHalf)
{
    return TurnCardOver(&card, seconds, std::move(atHalf));
}
