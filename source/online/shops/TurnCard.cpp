#include "online/shops/TurnCard.h"

#include "engine/Handle.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"

namespace
{
Routine TurnCardHalf(Handle<GameObject> card, float from, float to)
{
    constexpr float Seconds = SecondsToTurnACard / 2;
    for (float passed = 0; passed < Seconds && card; passed += Clock::Get().GetUnscaledFrameSeconds())
    {
        card.Get()->GetTransform().SetLocalScale({ Lerp(from, to, passed / Seconds), 1, 1 });
        co_await NextPass();
    }
    if (card)
        card.Get()->GetTransform().SetLocalScale({ to, 1, 1 });
}

Routine TurnCardOver(Handle<GameObject> card, std::function<void()> atHalf)
{
    co_await TurnCardHalf(card, 1, 0);
    if (!card)
        co_return;
    atHalf();
    co_await TurnCardHalf(card, 0, 1);
}
}

Routine TurnCard(GameObject& card, std::function<void()> atHalf)
{
    return TurnCardOver(&card, std::move(atHalf));
}
