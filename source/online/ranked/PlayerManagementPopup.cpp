#include "online/ranked/PlayerManagementPopup.h"

#include "core/defines/AdPlacement.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/Countries.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedContracts.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/guide/GuidedTour.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Defines::PlayerCategory;

REFLECT(PlayerManagementPopup)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_NameLabel);
    FIELD(m_Card);
    FIELD(m_TypeLabel);
    FIELD(m_CountryLabel);
    FIELD(m_ContractsLabel);
    FIELD(m_Skills);
    FIELD(m_KeepingSkillLabel);
    FIELD(m_RestNote);
    FIELD(m_Hint);
    FIELD(m_CloseButton);
    FIELD(m_OkButton);
    FIELD(m_SingleContractButton);
    FIELD(m_FullContractButton);
    FIELD(m_WatchAdButton);
    METHOD(OnSpendGemsForSingleContract);
    METHOD(OnSpendGemsForFullContracts);
    METHOD(OnWatchAdForStamina);
    METHOD(ClosePopup);
}

namespace
{
std::string GetBowlingText(const RankedPlayerDatum& card)
{
    using enum Defines::BowlerType;
    const bool isRight = card.BowlingHand == Defines::BowlerArm::kRight;
    switch (card.BowlingType)
    {
    case kFast: return isRight ? "RIGHT ARM FAST" : "LEFT ARM FAST";
    case kFastMedium: return isRight ? "RIGHT ARM FAST MEDIUM" : "LEFT ARM FAST MEDIUM";
    case kMedium: return isRight ? "RIGHT ARM MEDIUM" : "LEFT ARM MEDIUM";
    case kOffSpin: return isRight ? "RIGHT ARM OFF BREAK" : "SLOW LEFT ARM ORTHODOX";
    case kLegSpin: return isRight ? "RIGHT ARM LEG BREAK" : "LEFT ARM WRIST SPIN";
    case kMediumFast: return isRight ? "RIGHT ARM MEDIUM FAST" : "LEFT ARM MEDIUM FAST";
    default: return "RIGHT ARM FAST";
    }
}

std::string GetRoleText(const RankedPlayerDatum& card)
{
    const bool        isRight = card.BattingHand == Defines::BatsmanHand::kRightHand;
    const std::string batter  = isRight ? "RIGHT HAND BATTER" : "LEFT HAND BATTER";
    switch (card.PlayerCategory)
    {
    case PlayerCategory::kAllRounder: return isRight ? batter : batter + "/ " + GetBowlingText(card);
    case PlayerCategory::kWK: return "WICKET-KEEPER";
    case PlayerCategory::kBowler: return GetBowlingText(card);
    default: return batter;
    }
}

// With the real number: a refill and most videos give more than one.
void ReportContracts(const std::string& way, const RankedPlayerDatum& player, int contracts)
{
    AnalyticsEvent::Instance().MultiplayerContractUpdate(way, "1", Utf8::ToUpper(player.Name), std::to_string(contracts));
}

void ShowButton(const Handle<UIGenericButton>& button, bool isShown)
{
    button.Get()->GetGameObject().SetActive(isShown);
}
}

// If gems are missing, the way to the store begins over this window.
void PlayerManagementPopup::OnInitialize()
{
    Orvel::UI::StateMachine::onShowScreen.Add(*this, [this](const std::string&) { Close(); });
}

void PlayerManagementPopup::Open(const RankedPlayerDatum& card, std::function<void()> onClosed)
{
    PlayerManagementPopup& popup = *ResuableUIContainer::Show<PlayerManagementPopup>();
    popup.m_Player               = &card;
    popup.m_OnClosed             = std::move(onClosed);
    SetShown(popup.m_Hint, GuidedTour::isFTUEPlaying());  // only new players need it
    popup.Fill();
    // Keys and gamepads begin on what only closes it, not on the video or a price.
    const bool isFull = popup.m_OkButton.Get()->GetGameObject().GetIsActive();
    Ui::Get().focus.Offer(isFull ? popup.m_OkButton.Get()->GetButton() : popup.m_CloseButton.Get()->GetBelow<Button>(true));
}

void PlayerManagementPopup::Fill()
{
    const RankedPlayerDatum& card  = *m_Player;
    const RankedUserModel*   team  = RankedDataUpdater::Instance().GetModel();
    const RankedPlayerID*    found = team ? team->Find(card.ID) : nullptr;
    // A player who isn't in the team yet is shown with full contracts.
    const RankedPlayerID     owned = found ? *found
                                           : RankedPlayerID{ .uid       = card.ID,
                                                             .cardType  = card.CardType,
                                                             .contracts = RankedPlayerID::GetMaxContracts(card.CardType) };
    m_NameLabel.Get()->SetPlainText(card.Name);
    m_Card.Get()->Show(card, { .contracts = owned.contracts });
    SetWords(m_TypeLabel, GetRoleText(card));
    const GameManager& game    = *GameManager::Instance();
    const TeamInfo*    country = game.GetTeamInfo(Countries::Instance().GetTeam(card.Nationality));
    SetWords(m_CountryLabel, country ? country->m_DisplayName : ToText(card.Nationality));
    SetWords(m_ContractsLabel, fmt::format("{}/{}", owned.contracts, owned.GetMaxContracts()));

    const bool isKeeper = card.PlayerCategory == PlayerCategory::kWK;
    SetWords(m_KeepingSkillLabel, isKeeper ? "KEEPING" : "FIELDING");
    const std::array skills{ card.GetBattingScore(),
                             card.BattingTechnique,
                             card.BattingTiming,
                             card.GetBowlingScore(),
                             card.BowlingSkill,
                             card.BowlingMovement,
                             isKeeper ? card.KeepingSkill : card.FieldingRating };
    for (std::size_t i = 0; i < m_Skills.size() && i < skills.size(); ++i)
        SetWords(m_Skills[i], std::to_string(skills[i]));

    const ContractTerms terms   = GetContractTerms(owned.cardType);
    const int           missing = owned.GetMaxContracts() - owned.contracts;
    SetShown(m_RestNote, missing > 0);
    SetShown(m_CloseButton, missing > 0);
    ShowButton(m_OkButton, missing == 0);
    ShowButton(m_SingleContractButton, missing > 0);
    ShowButton(m_FullContractButton, missing > 1);
    ShowButton(m_WatchAdButton, missing > 0);
    m_OkButton.Get()->SetUIButtonType("OK", ButtonType::BLUE);
    m_SingleContractButton.Get()->SetIconandCountButton("GET 1", Wallet::Gems, std::to_string(terms.gems), ButtonType::YELLOW);
    m_FullContractButton.Get()->SetIconandCountButton("MAX", Wallet::Gems, std::to_string(missing * terms.gems),
                                                      ButtonType::YELLOW);
    m_WatchAdButton.Get()->SetAdButton("", fmt::format("GET {}", terms.perVideo), ButtonType::YELLOW);
}

void PlayerManagementPopup::OnSpendGemsForFullContracts()
{
    const RankedPlayerID& owned = *RankedDataUpdater::Instance().GetModel()->Find(m_Player->ID);
    Buy(owned.GetMaxContracts() - owned.contracts);
}

void PlayerManagementPopup::Buy(int contracts)
{
    const int price = contracts * GetContractTerms(m_Player->CardType).gems;
    if (!BuyContracts(m_Player->ID, contracts))
        return Orvel::UI::PopupBuilder::ShowGenericIAPPopup(price, "Gems", Wallet::Gems, StoreBundleType::Gems);
    ReportContracts("ByGems", *m_Player, contracts);
    Fill();
}

void PlayerManagementPopup::OnWatchAdForStamina()
{
    const auto renew = [this, player = m_Player](const auto&) {
        const int contracts = GetContractTerms(player->CardType).perVideo;
        UpdateContractsOfPlayer(player->ID, contracts);
        ReportContracts("ByAds", *player, contracts);
        AnalyticsEvent::Instance().OnWatchAdsCompletedEvent(ToText(AdPlacement::MP_Stamina), std::to_string(contracts));
        Fill();
    };
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::MP_Stamina), WhileAlive(*this, renew),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void PlayerManagementPopup::ClosePopup()
{
    Close();
    if (const std::function<void()> onClosed = std::exchange(m_OnClosed, {}))
        onClosed();
}
