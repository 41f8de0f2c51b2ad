/*
 * Shows a pack that the player taps to receive cards. The button is locked until its entrance has
 * finished; then a tap or the hardware back button shrinks the pack to nothing, and the end of
 * that tween closes this view and opens the one with the cards.
 */
#include "online/shops/StarterPackView.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Control.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "ui/animation/Entrance.h"
#include "user/manager/GameManager.h"

REFLECT(StarterPackView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_StarterPackBtn);
    METHOD(OnOpen);
}

void StarterPackView::OnShow()
{
    m_StarterPackBtn.Get()->SetIsInteractable(false);
    StartRoutine(OfferPack());
    GameManager::Instance()->showToastOnUiThread("Click on the card to open your first 15 players", false);
}

// A tap that was meant for the screen before doesn't open the pack while it is still growing.
Routine StarterPackView::OfferPack()
{
    const Entrance& entrance = *m_StarterPackBtn.Get()->GetComponent<Entrance>();
    co_await Until([&entrance] { return entrance.GetIsDone(); });
    m_StarterPackBtn.Get()->SetIsInteractable(true);
}

void StarterPackView::OnHardwareBackClick()
{
    // The flag is false during the entrance and again once the pack is opening, so the back button
    // does nothing at either time.
    if (m_StarterPackBtn.Get()->GetIsInteractable())
        OnOpen();
}

void StarterPackView::OnOpen()
{
    constexpr float SecondsToShrink = 0.5f;

    m_StarterPackBtn.Get()->SetIsInteractable(false);
    Transform& pack = m_StarterPackBtn.Get()->GetTransform();
    // TakeStarterPack runs here, while the capture is initialised, so the cards are taken before
    // the shrinking starts and not when it ends.
    const auto show = WhileAlive(*this, [this, cards = TakeStarterPack()] {
        Close();
        GeneratedCardsView::Open(*GetStateMachine(), cards, "Starter Pack");
    });
    Tweens::Get().Start({ pack,
                          &Transform::GetLocalScale,
                          &Transform::SetLocalScale,
                          Vector3(0),
                          SecondsToShrink,
                          { .ease = Ease::InOutExpo, .onEnd = show } });
}
