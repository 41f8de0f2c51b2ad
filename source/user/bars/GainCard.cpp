/*
 * Presents gains one after another, each on a card over a scrim. Show appends to a queue, and
 * ShowGains works through it, removing a gain only after its card has closed. The front element is
 * therefore the one on the screen, which Show, Skip and OnDisable all rely on. When the queue is
 * empty, the scrim goes and onFinishAnimation is called.
 */
#include "user/bars/GainCard.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/widgets/CurrencyIcons.h"

REFLECT(GainCard)
{
    FIELD(m_Scrim);
    FIELD(m_Card);
    FIELD(m_GainIcon);
    FIELD(m_GainValue);
    METHOD(Skip);
}

void GainCard::Show(Gain gain)
{
    m_Gains.push_back(std::move(gain));
    // A size of 1 means that no card was on show; otherwise the running routine reaches the new
    // gain by itself.
    if (m_Gains.size() == 1)
        StartRoutine(ShowGains());
}

// Needs a card on show, because it removes the front. The new routine continues with the next gain
// or, if none is left, goes straight to the closing steps.
void GainCard::Skip()
{
    StopAllRoutines();
    m_Gains.pop_front();
    StartRoutine(ShowGains());
}

void GainCard::OnDisable()
{
    // Whoever waits to count up to a gain does so without its card.
    const std::deque<Gain> left = std::exchange(m_Gains, {});
    // Starts at 1 because the front gain's onShown was already called when its card opened.
    for (std::size_t i = 1; i < left.size(); ++i)
        if (left[i].onShown)
            left[i].onShown();
    SetShown(m_Scrim, false);
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}

Routine GainCard::ShowGains()
{
    constexpr float SecondsToSound = 0.5f, SecondsShown = 3, SecondsToClose = 0.5f;

    SetShown(m_Scrim, true);
    Orvel::HardwareBackButtonController::AddListener(*this);
    for (; !m_Gains.empty(); m_Gains.pop_front())
    {
        const Gain gain = m_Gains.front();
        Transform& card = m_Card.Get()->GetTransform();
        Tweens::Get().StopGroup(this);
        // The previous card has shrunk to 0, or was skipped on the way there.
        card.SetLocalScale(Vector3(1));
        m_GainIcon.Get()->SetIcon(gain.icon);
        // With a plus, because a counter beside the card shows the new balance.
        SetWords(m_GainValue, "+" + FormatAmount(gain.amount));
        if (gain.onShown)
            gain.onShown();
        co_await RealSeconds(SecondsToSound);
        SoundManager::Instance().PlayEventSound(gain.sound);
        // The sound falls within the 3 seconds: 0.5 before it and 2.5 after it. Closing adds
        // another 0.5.
        co_await RealSeconds(SecondsShown - SecondsToSound);
        Tweens::Get().Start(
            { card, &Transform::GetLocalScale, &Transform::SetLocalScale, Vector3(0), SecondsToClose, { .group = this } });
        co_await RealSeconds(SecondsToClose);
        co_await NextPass();  // the tween ends before the next card is opened
    }
    SetShown(m_Scrim, false);
    Orvel::HardwareBackButtonController::RemoveListener(*this);
    onFinishAnimation.Call();
}
