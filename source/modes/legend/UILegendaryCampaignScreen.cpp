/*
 * Shows a card for each era and leads from there to the innings of the one that is opened. Each
 * time the screen appears, the cards are filled from freshly loaded progress, the last opened era
 * gets the focus, and a prize that is due is given. The guide is an optional component, which is
 * told when the eras appear, when one is opened and when the screen is hidden.
 */
#include "modes/legend/UILegendaryCampaignScreen.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "modes/legend/LegendGuide.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendUnlocks.h"
#include "modes/legend/UILegendaryCampaignItem.h"
#include "modes/legend/UILegendaryMatchSelectionScreen.h"
#include "ui/framework/StateMachine.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(UILegendaryCampaignScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_ContentPanel);
    FIELD(m_SampleCard);
}

void UILegendaryCampaignScreen::OnShow()
{
    ShowCards();
    // The id of the last opened era is used as a position counted from 1. Clamping covers an id
    // outside the present list, and the inner max keeps the range valid when there are no cards.
    const int last = std::clamp(s_LastOpened, 1, std::max(static_cast<int>(m_Cards.size()), 1));
    if (!m_Cards.empty())
        Ui::Get().focus.Set(&m_Cards[static_cast<std::size_t>(last - 1)].Get()->GetButton());
    // The cards are filled first, so they are already in place behind the popup.
    ShowLegendaryEraEndPopup();
    if (LegendGuide* guide = GetComponent<LegendGuide>(); guide && !m_Cards.empty())
        guide->OnErasShown(m_Cards.front().Get()->GetButton());
}

void UILegendaryCampaignScreen::OnHide()
{
    if (LegendGuide* guide = GetComponent<LegendGuide>())
        guide->ResetFTUE();
}

void UILegendaryCampaignScreen::OnClickBack()
{
    // While the guide is playing, going back is ignored, so that the player can't leave in the
    // middle of a step.
    if (!GuidedTour::isFTUEPlaying())
        AnimatableState::OnClickBack();
}

void UILegendaryCampaignScreen::ShowCards()
{
    const auto&                        eras     = GameDataReader::Instance().mList_LegendaryCampaignData;
    const LegendaryUserProgressionData progress = LoadLegendProgress();
    // Cards are kept between visits and only missing ones are cloned. The listener is added at
    // cloning and not in the loop below, or one click would open the era several times after a
    // second visit.
    while (m_Cards.size() < eras.size())
    {
        GameObject& card = m_SampleCard.Get()->Clone(m_ContentPanel.Get());
        card.SetActive(true);
        card.Get<UILegendaryCampaignItem>()->onOpened.Add(this, &UILegendaryCampaignScreen::OnOpened);
        m_Cards.emplace_back(card.Get<UILegendaryCampaignItem>());
    }
    for (std::size_t i = 0; i < eras.size(); ++i)
    {
        m_Cards[i].Get()->GetGameObject().SetName("Era" + std::to_string(eras[i].campaignId));
        m_Cards[i].Get()->Init(eras[i], progress);
    }
}

// At the first look at the eras after the win: nobody should have to come back for the prize.
void UILegendaryCampaignScreen::ShowLegendaryEraEndPopup()
{
    for (const LegendaryCampaignData& era : GameDataReader::Instance().mList_LegendaryCampaignData)
        if (TakeEraPrize(era.campaignId))
            return Orvel::UI::PopupBuilder::ShowLegendEraPopup(era.campaignId);
}

void UILegendaryCampaignScreen::OnOpened(int campaignId)
{
    if (LegendGuide* guide = GetComponent<LegendGuide>())
        guide->OnEraOpened();
    // Remembered for the focus when the player returns from the innings.
    s_LastOpened = campaignId;
    UILegendaryMatchSelectionScreen::OpenFor(*GetStateMachine(), campaignId);
}
