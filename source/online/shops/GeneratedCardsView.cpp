#include "online/shops/GeneratedCardsView.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "online/team/RankedCard.h"
#include "ui/SceneParts.h"

REFLECT(GeneratedCardsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PackName);
    FIELD(m_Cards);
    FIELD(m_NextButton);
    METHOD(OnNext);
}

void GeneratedCardsView::Open(IUIStateMachine& menu, RankedCards cards, std::string title)
{
    s_Cards = std::move(cards);
    s_Title = std::move(title);
    menu.SwitchState<GeneratedCardsView>();
}

void GeneratedCardsView::OnShow()
{
    m_Page = 0;
    SetWords(m_PackName, s_Title);
    StartRoutine(ShowPage());
}

Routine GeneratedCardsView::ShowPage()
{
    constexpr float SecondsBetween = 0.35f;

    SetShown(m_NextButton, false);
    for (const Handle<RankedCard>& card : m_Cards)
        card.Get()->GetGameObject().SetActive(false);
    for (std::size_t i = 0; i < m_Cards.size() && m_Page * m_Cards.size() + i < s_Cards.size(); ++i)
    {
        co_await RealSeconds(SecondsBetween);
        const RankedPlayerDatum& card = *s_Cards[m_Page * m_Cards.size() + i];
        m_Cards[i].Get()->GetGameObject().SetActive(true);
        m_Cards[i].Get()->Show(card, {});
        SoundManager::Instance().PlayEventSound(card.CardType == RankedCardType::Bronze ? SoundEventID::SFX_MC
                                                                                        : SoundEventID::SFX_Star);
    }
    SetShown(m_NextButton, true);
}

void GeneratedCardsView::OnNext()
{
    if (!m_NextButton.Get()->GetIsActive())
        return;
    if (++m_Page * m_Cards.size() < s_Cards.size())
        StartRoutine(ShowPage());
    else
        GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
