/*
 * Fills the card of one era and reacts to its three buttons. Init writes what comes from the table
 * and passes the player's progress to UpdateItemUI, which paints everything that depends on it.
 * Opening an unlocked era is passed on through onOpened, and a locked one only shows a popup.
 * After an unlock the card calls Init again with freshly loaded progress, so Init has to work on a
 * card that is already filled.
 */
#include "modes/legend/UILegendaryCampaignItem.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/legend/LegendButtons.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendTexts.h"
#include "modes/legend/LegendUnlocks.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(UILegendaryCampaignItem)
{
    FIELD(m_TitleText);
    FIELD(m_YearText);
    FIELD(m_StoryText);
    FIELD(m_CampaignImage);
    FIELD(m_Hero);
    FIELD(m_HeroPhoto);
    FIELD(m_MatchesText);
    FIELD(m_FillImage);
    FIELD(m_PlayText);
    FIELD(m_ProgressionObj);
    FIELD(m_LockedMark);
    FIELD(m_RewardsButton);
    FIELD(m_UnlockConditionButton);
    METHOD(OnCampaignItemClicked);
    METHOD(OnRewardButtonClicked);
    METHOD(OnUnlockConditionButtonClicked);
}

Button& UILegendaryCampaignItem::GetButton() const
{
    return *GetComponent<Button>();
}

void UILegendaryCampaignItem::Init(const LegendaryCampaignData& campaign, const LegendaryUserProgressionData& progress)
{
    // The handlers use this pointer, so Init has to run before the card can be clicked.
    m_Campaign = &campaign;
    SetWords(m_TitleText, campaign.name);
    SetWords(m_YearText, campaign.year);
    SetWords(m_StoryText, campaign.description);
    m_CampaignImage.Get()->SetSprite(Resources::Get().Load<Sprite>("Textures/LegendCampaign/" + campaign.image));
    // The hero is shown as he was in the first innings of the era. The list of innings must not be
    // empty.
    if (const LegendaryMatchInfo* first = GameDataReader::Instance().GetLegendaryMatchInfo(campaign.matchIDsList.front() - 1))
        ShowLegend(m_Hero, *first);
    // Without an entry in the progress the parts painted by UpdateItemUI stay as they are, and a
    // new card counts as locked.
    if (const LegendaryCampaignProgressionData* own = progress.Find(campaign.campaignId))
        UpdateItemUI(*own);
    SetWords(m_PlayText, GetIsMatchUnderWay(progress, campaign.campaignId) ? "Resume" : "Play");
}

void UILegendaryCampaignItem::UpdateItemUI(const LegendaryCampaignProgressionData& progress)
{
    constexpr Color Shadow{ 0.04f, 0.07f, 0.1f, 1 };
    constexpr float LeastFill = 0.2f;  // 50 units of the bar, so that the road can be seen to begin

    const int completed = GetCompletedMatchesCount(progress);
    const int total     = static_cast<int>(m_Campaign->matchIDsList.size());
    m_IsUnlocked        = progress.isUnlocked;
    SetWords(m_MatchesText, fmt::format("{} / {}", completed, total));
    // The bar starts at a fifth and fills the rest evenly: 2 of 6 innings give 0.2 + 0.8 * 2 / 6,
    // about 0.47. The divisor is at least 1, so an era without innings doesn't divide by zero.
    m_FillImage.Get()->SetFillAmount(
        Lerp(LeastFill, 1.0f, static_cast<float>(completed) / static_cast<float>(std::max(total, 1))));
    m_CampaignImage.Get()->SetIsGrey(!m_IsUnlocked);
    // The dark colour leaves only a silhouette of the hero while the era is locked.
    m_HeroPhoto.Get()->SetColor(m_IsUnlocked ? Color{ 1, 1, 1, 1 } : Shadow);
    SetShown(m_ProgressionObj, m_IsUnlocked);
    SetShown(m_LockedMark, !m_IsUnlocked);
    m_RewardsButton.Get()->SetRewardsButton(m_Campaign->rewardsList);

    // An era that is locked but has no conditions gets no unlock button. The check also protects
    // the calls of front() here and in OnUnlockConditionButtonClicked, which needs the button to
    // be shown.
    const bool isForSale = !m_IsUnlocked && !m_Campaign->unlockConditions.empty();
    m_UnlockConditionButton.Get()->GetGameObject().SetActive(isForSale);
    if (isForSale)
        PaintUnlockButton(*m_UnlockConditionButton.Get(), m_Campaign->unlockConditions.front(), progress.noOfUnlockAdWatched,
                          progress.totalNoOfUnlockAd);
    // Sent whenever the card is painted, so also after an unlock and not just once per visit.
    AnalyticsEvent::Instance().LegendaryProgression(Utf8::ToUpper(m_Campaign->name), std::to_string(completed),
                                                    std::to_string(total));
}

void UILegendaryCampaignItem::ShowFTUE(bool isGuiding)
{
    // Only the rewards button is switched here; the button of the card itself stays as it is.
    m_RewardsButton.Get()->GetButton()->SetIsInteractable(!isGuiding);
}

void UILegendaryCampaignItem::OnCampaignItemClicked()
{
    if (m_IsUnlocked)
        return onOpened.Call(m_Campaign->campaignId);
    PopupBuilder::Reset()
        .SetTitle("LOCKED")
        .SetDescription("You need to unlock this campaign to play.", true)
        .SetButton("OK")
        .Show();
}

void UILegendaryCampaignItem::OnRewardButtonClicked()
{
    PopupBuilder::ShowRewardsPopup("REWARDS", m_Campaign->rewardsList, "OK", false, false);
}

void UILegendaryCampaignItem::OnUnlockConditionButtonClicked()
{
    const int era = m_Campaign->campaignId;
    // The first function pays with money, the second counts a video. Both hold the id by value and
    // don't need the card. The repainting does, and the card may be gone by the time a video ends,
    // so it is wrapped in WhileAlive.
    PayForUnlock(*this, m_Campaign->unlockConditions.front(),
                 { [era] { return UnlockEraForMoney(era); }, [era] { return CountVideoForEra(era); } },
                 WhileAlive(*this, [this] { Init(*m_Campaign, LoadLegendProgress()); }));
}
