/*
 * Decides whether an interstitial advert is shown at a break in play, and whether the offer to
 * remove adverts is due. ShowInterstitialAds gathers the state of the game in an AdSituation, and
 * ChooseInterstitial picks the placement from that alone, without asking the game again. The popup
 * works with counters in the user's profile: UpdateGameplaySessionFromNoAdsPOpup counts a session,
 * and CheckNoAdsPopup later uses up the count.
 */
#include "telemetry/ads/AdPolicy.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchSettings.h"
#include "core/logging/LoggerUtil.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT_ENUM(ADTriggerLocation, OverEnd, InningsEnd, MatchEnd, SessionEnd, StrategicTimeout)

namespace
{
// Set when a session is counted and cleared by the next check that isn't a fresh launch, so one
// session can't trigger the popup twice.
bool s_IsComingFromIngame = false;

struct ModePlacements
{
    // Empty where the mode has no advert, such as between the overs of a super over.
    std::optional<AdPlacement> overEnd, inningsEnd, matchEnd;
};

ModePlacements GetModePlacements(const AdSituation& situation)
{
    using enum AdPlacement;
    if (situation.mode == Defines::GameMode::TOURNAMENT)
        return { TM_OverEnd, TM_InningsEnd, TM_MatchEnd };
    if (situation.mode == Defines::GameMode::SUPER_OVER)
        return { std::nullopt, std::nullopt, SuperOver_MatchEnd };
    // Comes before the general test for test matches: a legend's test match takes only its innings
    // placement from them and keeps the legend's own for overs and the end.
    if (situation.mode == Defines::GameMode::LEGEND_MODE)
        return { Legend_OverEnd, situation.isTest ? TT_InningsEnd : QM_InningsEnd, Legend_MatchEnd };
    if (situation.isTest)
        return { TT_OverEnd, TT_InningsEnd, TT_MatchEnd };
    return { QM_OverEnd, QM_InningsEnd, QM_MatchEnd };
}

bool GetIsSparedAdverts(const AdSituation& situation)
{
    using enum Defines::GameMode;
    // An advert-free ground counts only in these three modes; the other reasons below count in
    // every mode.
    const bool mayRentGround = situation.mode == QUICK_MATCH || situation.mode == TOURNAMENT || situation.mode == SUPER_OVER;
    // The limit itself still spares the player: with a limit of 5 overs, adverts begin once he has
    // played 6.
    return (mayRentGround && situation.isGroundAdFree) || situation.hasBoughtNoAds || situation.isCoolingDown ||
           situation.oversPlayed <= situation.oversOfNewPlayer;
}

bool GetIsPastFirstSteps(GameManager& game)
{
    return !GuidedTour::isFTUEPlaying() && game.GetUserProfile().currentFTUEState >= FTUEState::Legend_Complete;
}

AdSituation GetAdSituation(GameManager& game)
{
    const MatchSettings* match = game.GetMatchSettings();
    return { .mode           = game.GetGameMode(),
             .isTest         = game.GetMatchType() == Defines::MatchType::TEST_MATCH,
             .isMultiplayer  = !game.IsSinglePlayer(),
             .isGroundAdFree = match && match->hideAdsForCurrentStadium,
             .hasBoughtNoAds = AdPolicy::GetHasBoughtNoAds(game.GetUserProfile()),
             .isCoolingDown  = game.GetTimerManager().IsTimerRunning(Defines::InterstitialAdsCoolDownTimer),
             .oversPlayed    = game.GetUserProfile().noOfOveruserPlayed,
             .oversOfNewPlayer =
                 GameDataReader::Instance().GetGlobalData()._NoOfOversToPlayBeforeShowInterstitialAdsToNewUser };
}
}

bool AdPolicy::GetHasBoughtNoAds(const UserProfile& profile)
{
    return profile.isNoAdsIAPPurchase || profile.isTimeBaseNoAdsIAPPurchase;
}

std::optional<AdPlacement> AdPolicy::ChooseInterstitial(ADTriggerLocation location, const AdSituation& situation)
{
    if (GetIsSparedAdverts(situation))
        return std::nullopt;
    // Online, only the end of the match has an advert, whatever the mode.
    if (situation.isMultiplayer)
        return location == ADTriggerLocation::MatchEnd ? std::optional(AdPlacement::MP_MatchEnd) : std::nullopt;

    switch (location)
    {
    case ADTriggerLocation::OverEnd: return GetModePlacements(situation).overEnd;
    case ADTriggerLocation::InningsEnd: return GetModePlacements(situation).inningsEnd;
    case ADTriggerLocation::MatchEnd: return GetModePlacements(situation).matchEnd;
    // The last two places have one placement for all modes.
    case ADTriggerLocation::SessionEnd: return AdPlacement::TT_SessionEnd;
    case ADTriggerLocation::StrategicTimeout: return AdPlacement::Strategic_Timeout;
    }
    return std::nullopt;
}

void AdPolicy::ShowInterstitialAds(ADTriggerLocation location, std::function<void()> onAdClose, const std::string& extraData)
{
    LoggerUtil::Log("ShowInterstitialAds :: location --> " + ToText(location) + " ::extraData =  " + extraData);
    const AdSituation situation = GetAdSituation(*GameManager::Instance());
    // These tests only explain the decision in the log; ChooseInterstitial makes it, by the same
    // limits.
    if (situation.oversPlayed <= situation.oversOfNewPlayer)
        LoggerUtil::Log("ShowInterstitialAds :: Don't show ad for new user ");
    else if (situation.isCoolingDown)
        LoggerUtil::Log("ShowInterstitialAds :: Don't show ad as we have done the autoplay ");
    const std::optional<AdPlacement> placement = ChooseInterstitial(location, situation);
    LoggerUtil::Log(fmt::format(
        "ShowInterstitialAds :: adID {} isRewardedAdShownForAutoPlay : {}  NoOfOvers : {} current overs {}",
        placement ? ToText(*placement) : "", situation.isCoolingDown, situation.oversOfNewPlayer, situation.oversPlayed));
    // The callback runs in both cases, or a caller that waits for it would be stuck: the advert
    // manager receives it, or it is called here at once.
    if (placement)
        VYIronSourceManager::Instance().ShowInterstitial(ToText(*placement), std::move(onAdClose), extraData);
    else if (onAdClose)
        onAdClose();
}

void AdPolicy::SetCoolDownTimerForShoWingAds()
{
    const auto seconds = static_cast<float>(GameDataReader::Instance().GetGlobalData()._CooldownTimerShowInterstitialAds);
    // While this timer runs, GetAdSituation reports isCoolingDown and no interstitial is chosen.
    GameManager::Instance()->GetTimerManager().RegisterTimeEvent(Defines::InterstitialAdsCoolDownTimer, {},
                                                                 TimerManager::eUnitType::SECONDS, seconds, true);
}

void AdPolicy::UpdateGameplaySessionFromNoAdsPOpup()
{
    GameManager& game = *GameManager::Instance();
    if (!GetIsPastFirstSteps(game))
        return;
    s_IsComingFromIngame = true;
    ++game.GetUserProfile().NoAdsPopupSaveData.currentOngoingSessionNumber;
}

bool AdPolicy::CheckNoAdsPopup(bool isFreshLaunch)
{
    GameManager& game = *GameManager::Instance();
    // Returns before any flag is read, so a popup that was due stays due until the first steps are
    // finished.
    if (!GetIsPastFirstSteps(game) || GetHasBoughtNoAds(game.GetUserProfile()))
        return false;

    StructNoAdsPopupSaveData& popup    = game.GetUserProfile().NoAdsPopupSaveData;
    const int                 sessions = GameDataReader::Instance().GetGlobalData().NoOfGamePlaySessionPlayedToShowNoAdsPopup;
    // Reading the flag clears it, so an expired timer shows the popup once.
    bool                      isDue    = std::exchange(popup.showPopupOnTimerExpire, false);
    if (isFreshLaunch)
        isDue |= !std::exchange(popup.isShownOnFreshLaunch, true);
    else if (std::exchange(s_IsComingFromIngame, false) && popup.currentOngoingSessionNumber >= sessions)
    {
        // With a limit of 3, the first two sessions only count; the third makes the popup due and
        // the count begins again.
        popup.currentOngoingSessionNumber = 0;
        isDue                             = true;
    }
    // Every change made to `popup` above also makes it due, so saving only here loses none.
    if (isDue)
        game.SaveUserProfileData();
    return isDue;
}
