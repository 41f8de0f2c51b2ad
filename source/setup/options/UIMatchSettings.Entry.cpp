/*
 * Turns the choices on the settings screen into a match, its costs and its start. The next button
 * runs OnPlayOrEnergyButton, which opens the ground page or, without such a page, calls Start. The
 * ground page reaches CheckCanStart and Start through GroundPicker::Host, with the rent of the
 * chosen ground. Costs are worked out anew by GetCosts on each call, so the checks, the purchase
 * and the labels follow the current choices.
 */
#include "setup/options/UIMatchSettings.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/Constants.h"
#include "core/defines/MatchSettings.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/RewardTables.h"
#include "economy/store/PurchaseManager.h"
#include "setup/kitbag/KitBagPanelView.h"
#include "setup/options/Costs.h"
#include "setup/options/DifficultyPicker.h"
#include "setup/options/Grounds.h"
#include "setup/options/SetupEvents.h"
#include "setup/teams/MenuController.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/TeamPicker.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"

MatchChoices UIMatchSettings::GetChoices() const
{
    const GroundPicker& ground = *m_MatchSettingPart2.Get();
    // Looked up even when a super over or test ignores it, so the row's index must fit OverOptions
    // while its panel is hidden too.
    const int           overs  = OverOptions[static_cast<std::size_t>(m_Overs.Get()->GetChosen())].overs;
    return { .overs      = m_Features.isSuperOver ? 1
                           : m_Features.isTest    ? Defines::testNumOfOversInADay
                                                  : overs,
             .difficulty = m_DifficultyPanel.Get()->GetDifficulty(),
             .time       = ground.GetTime(),
             .rain       = ground.GetRain(),
             .custom     = m_DifficultyPanel.Get()->GetCustom() };
}

CampaignOvers UIMatchSettings::GetCampaignOvers() const
{
    // Only the index links a row to its table, so the row's options must stand in the table's
    // order.
    const auto read = [](const auto& options, const Handle<ChoiceRow>& row) {
        return options.at(static_cast<std::size_t>(row.Get()->GetChosen()));
    };
    return { .test   = read(CampaignOvers::TestOptions, m_TestOvers),
             .oneDay = read(CampaignOvers::OneDayOptions, m_ODIOvers),
             .t20    = read(CampaignOvers::T20Options, m_T20Overs) };
}

// The costs that apply: tickets for a tournament, the entry of the match, and the rent for the ground.
std::vector<ItemAttributes> UIMatchSettings::GetCosts(const std::optional<ItemAttributes>& rent) const
{
    const MatchChoices                  choices = GetChoices();
    const std::optional<ItemAttributes> entry =
        GetEntryConditionForSingleMatch(*GameDataReader::Instance().mSingleMatchRewardData, choices.difficulty, choices.overs);

    std::vector<ItemAttributes> costs;
    // The order matters: ShowEntryCost shows only the first cost. With tickets and rent but no
    // entry, the list is tickets, then rent.
    for (const std::optional<ItemAttributes>& cost : { m_Tournament ? m_Tournament->tickets : std::nullopt, entry, rent })
        if (cost)
            costs.push_back(*cost);
    return costs;
}

bool UIMatchSettings::GetNeedsEntryVideo() const
{
    // The rent is left out, so a ground with a price doesn't spare the player the video. A match
    // with an entry cost never asks for one.
    return m_Features.hasEntryVideo && !m_HasWatchedEntryVideo && GetCosts(std::nullopt).empty();
}

void UIMatchSettings::OnPlayOrEnergyButton()
{
    if (MenuController::GetShared())
        return ShowPage(true);
    // Tells the player of a shortage before he picks a ground. Start checks again, then with the
    // rent.
    if (!CheckCanPay(std::nullopt))
        return;
    if (!m_Features.hasGroundPage)
        return Start(std::nullopt, false);
    if (!GetNeedsEntryVideo())
        return ShowPage(true);

    WatchVideoThen(*this, ToText(m_Features.isSuperOver ? AdPlacement::SuperOver_Entry : AdPlacement::QM_Over2), [this] {
        // Set before ShowEntryCost, which asks GetNeedsEntryVideo and would otherwise still show
        // the video button.
        m_HasWatchedEntryVideo = true;
        ShowEntryCost();
        ShowPage(true);
    });
}

// Not a silent test: on a shortage it also opens the offer or message for the missing item.
bool UIMatchSettings::CheckCanPay(const std::optional<ItemAttributes>& rent) const
{
    const std::optional<ItemAttributes> missing = PurchaseManager::Instance().FindShortage(GetCosts(rent));
    if (missing)
        m_Features.isSuperOver ? OfferMissingCurrency(*missing) : ShowShortage(*missing);
    return !missing;
}

bool UIMatchSettings::CheckCanStart(const std::optional<ItemAttributes>& rent)
{
    // A second press after the start ends here, before it can pay again or open a message.
    if (m_IsStarted || !CheckCanPay(rent))
        return false;
    return m_Tournament || (MenuController::Instance()->ConfirmElevens() &&
                            CheckGroundIsDownloaded(m_MatchSettingPart2.Get()->GetGround().stadiumName));
}

void UIMatchSettings::Start(const std::optional<ItemAttributes>& rent, bool hidesAds)
{
    // Players who set up a match together pay nothing here; SharedSetup takes over.
    if (SharedSetup* shared = MenuController::GetShared())
        return shared->OnConfirmed();
    GameManager&             game = *GameManager::Instance();
    // Lives until the function returns, so it spans the purchase and the profile changes below.
    const ProfileTransaction transaction;
    if (!CheckCanStart(rent) || !PurchaseManager::Instance().TryPurchaseAll(GetCosts(rent)))
        return;
    // Set only once the purchase has succeeded, so a failed attempt can be repeated. OnShow clears
    // it.
    m_IsStarted = true;

    MatchSettings match            = MakeMatchSettings(GetChoices(), m_MatchSettingPart2.Get()->GetGround());
    match.hideAdsForCurrentStadium = hidesAds;
    // The match now carries the flag and the profile's own is cleared, so the next match on this
    // ground doesn't find it there.
    if (hidesAds)
        game.GetUserProfile().stadiumUnlockedInfoData[static_cast<StadiumTags>(match.stadium)].hideAds = false;
    // A tournament gets its choice here and skips the rest: no buff is consumed, no settings are
    // remembered and MenuController starts nothing.
    if (m_Tournament)
        return m_Tournament->onEntered({ m_TeamWheel.Get()->GetTeam(), match, GetCampaignOvers() });

    m_KitBag.Get()->ConsumeEquippedBuff(match, game.GetUserProfile());
    RememberMatchSettings(match, m_Features.isTest);

    MenuController&                   setup = *MenuController::Instance();
    const std::vector<ItemAttributes> entry = GetCosts(std::nullopt);
    // StartMatch isn't given the settings, so they must be in the draft before it is called.
    setup.GetDraft().settings               = match;
    setup.StartMatch();
    // Reports the entry without the rent, and 0 for a free match.
    SetupEvents::ReportMatchStart(setup.GetDraft(), entry.empty() ? 0 : entry.front().value);
}
