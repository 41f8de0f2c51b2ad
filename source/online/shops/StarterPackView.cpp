#include "online/shops/StarterPackView.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Control.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "user/manager/GameManager.h"

REFLECT(StarterPackView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_StarterPackBtn);
    METHOD(OnOpen);
}

void StarterPackView::OnShow()
{
    m_StarterPackBtn.Get()->SetIsInteractable(true);
    GameManager::Instance()->showToastOnUiThread("Click on the card to open your first 15 players", false);
}

void StarterPackView::OnOpen()
{
    m_StarterPackBtn.Get()->SetIsInteractable(false);
    const RankedCards cards = TakeStarterPack();
    Close();
    GeneratedCardsView::Open(*GetStateMachine(), cards, "Starter Pack");
}
