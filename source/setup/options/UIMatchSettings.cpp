/*
 * Runs the two-page setup screen for single matches, tournaments and matches that players set up
 * together. OnInitialize connects the widgets once; each OnShow then fetches the features of the
 * current use, lays out the panels by them and opens the right page. Changes of overs or
 * difficulty go through ShowChoices, which refreshes rewards and entry cost or, in a shared setup,
 * tells SharedSetup instead. SetTournament has to come before OnShow, since the features and the
 * offered teams are read there.
 */
#include "setup/options/UIMatchSettings.h"

#include "core/defines/KitBagItems.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/Wallet.h"
#include "core/util/Terms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/RewardTables.h"
#include "economy/items/MatchRewards.h"
#include "economy/rewards/UIRewardItem.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/kitbag/KitBagPanelView.h"
#include "setup/kitbag/KitBagTutorial.h"
#include "setup/options/Costs.h"
#include "setup/options/DifficultyPicker.h"
#include "setup/options/Grounds.h"
#include "setup/squads/GuestStarOffer.h"
#include "setup/squads/SquadScreen.h"
#include "setup/teams/MenuController.h"
#include "setup/teams/PlayerPreview.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/SingleMatches.h"
#include "setup/teams/TeamPicker.h"
#include "setup/teams/UITeamSelection.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "ui/widgets/ChoiceRow.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(UIMatchSettings)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_StepText);
    FIELD(m_MatchSettingPart1);
    FIELD(m_MatchSettingPart2);
    FIELD(m_OversPanel);
    FIELD(m_Overs);
    FIELD(m_OversHint);
    FIELD(m_TestPanel);
    FIELD(m_CampaignPanel);
    FIELD(m_TestOvers);
    FIELD(m_ODIOvers);
    FIELD(m_T20Overs);
    FIELD(m_DifficultyPanel);
    FIELD(m_KitBag);
    FIELD(m_ProCamera);
    FIELD(m_SingleMatchButtons);
    FIELD(m_Stakes);
    FIELD(m_Wallet);
    FIELD(m_Versus);
    FIELD(m_Split);
    FIELD(m_UserSign);
    FIELD(m_OpponentSign);
    FIELD(m_TeamWheel);
    FIELD(m_Captain);
    FIELD(m_Rewards);
    FIELD(m_BalanceIcon);
    FIELD(m_Balance);
    FIELD(m_EntryNote);
    FIELD(m_GenericNextBtn);
    METHOD(OnPlayOrEnergyButton);
    METHOD(OnStoreButtonClick);
    METHOD(OnSquadButtonClick);
}

namespace
{
// Positions in m_Overs. GetChoices uses the same positions for OverOptions, so a change to that
// table's order must be made here too.
constexpr int TwoOversOption = 0, FiveOversOption = 1, FiftyOversOption = 4;

std::vector<const StadiumData*> ListGrounds()
{
    if (!MenuController::GetShared())
        return ListGroundsByLoginDay(GameManager::Instance()->GetTimerManager().GetCurrentTime());
    // A fixed ground makes a list of one. If the game has no data for it, the full online list is
    // used instead.
    if (const std::optional<StadiumTags> fixed = MenuController::GetShared()->GetFixedGround())
        if (const StadiumData* ground = GameManager::Instance()->GetStadimData(*fixed))
            return { ground };
    return ListOnlineGrounds();
}

// For a player who doesn't choose the ground: who does. Otherwise empty.
std::string DescribeGroundChooser(const SharedSetup& shared)
{
    const std::string chooser = shared.GetGroundChooser();
    return chooser.empty()
               ? ""
               : WithName(shared.GetFixedGround() ? "{} chooses the time of day" : "{} chooses the ground", chooser);
}
}

// The flag makes the next LayOut offer the teams once; later shows leave the player's choices
// alone.
void UIMatchSettings::SetTournament(TournamentEntry entry)
{
    m_Tournament      = std::move(entry);
    m_IsNewTournament = true;
}

// A shared setup comes before a tournament, and a tournament before the single match. The result
// is a copy, so ShowPage can change its rain setting without touching the source.
SetUpFeatures UIMatchSettings::GetFeatures() const
{
    if (const SharedSetup* shared = MenuController::GetShared())
        return shared->GetFeatures();
    return m_Tournament ? m_Tournament->features : GetSingleMatchFeatures();
}

void UIMatchSettings::OnInitialize()
{
    KeepFreeGrounds(GameManager::Instance()->GetUserProfile());
    m_MatchSettingPart2.Get()->Initialize(*this, ListGrounds());
    m_MatchSettingPart2.Get()->onChanged.Add(*this, [] {
        if (SharedSetup* shared = MenuController::GetShared())
            shared->OnChanged();
    });
    // The defaults are set before the handlers below are attached, so they can't trigger
    // ShowChoices while m_Features is still unfilled.
    m_Overs.Get()->SetChosen(TwoOversOption);
    ResetDifficulty();

    // The lambda refers to the row itself and not to the loop's handle, which belongs to a
    // temporary list that is gone after the loop.
    for (const Handle<ChoiceRow>& overs : { m_Overs, m_TestOvers, m_ODIOvers, m_T20Overs })
        overs.Get()->onChosen.Add(*this, [this, &row = *overs.Get()](int option) {
            row.Pop(option);
            ShowChoices();
        });
    m_DifficultyPanel.Get()->onChanged.Add(this, &UIMatchSettings::ShowChoices);
    m_TeamWheel.Get()->onChanged.Add(*this, [this] {
        const int team = m_TeamWheel.Get()->GetTeam();
        m_Captain.Get()->Show(0, team);
        m_Split.Get()->SetColors(GetTeamBackdrop(team), GetTeamBackdrop(team));
    });
    // One of two ways to the guest star offer. OnRevealAnimationFinish makes the offer itself when
    // no tutorial runs.
    m_KitBag.Get()->GetComponent<KitBagTutorial>()->onFinished.Add(this, &UIMatchSettings::OfferGuestStar);
    // Keeps balance and button right when the wallet changes while the screen is open. A hidden
    // screen needs nothing, since OnShow refreshes them.
    UserWallet::OnWalletChanged.Add(*this, [this](Wallet, int) {
        if (GetIsActiveAndEnabled() && m_Features.hasStakes)
            ShowEntryCost();
    });
}

// Not each time the screen is shown: a player who comes back from picking his team keeps what he has chosen.
void UIMatchSettings::ResetDifficulty()
{
    GameManager&                  game = *GameManager::Instance();
    std::optional<GameDifficulty> harder;
    // Only a quick match gets a suggestion from the player's statistics. Other modes, and a quick
    // match without a suggestion, begin at easy.
    if (game.GetGameMode() == Defines::GameMode::QUICK_MATCH)
        harder = SuggestDifficulty(game.GetUserProfile().userStatsManager);
    m_DifficultyPanel.Get()->SetDifficulty(harder.value_or(GameDifficulty::EASY));
}

void UIMatchSettings::OnShow()
{
    m_IsStarted = false;
    // Must come before LayOut and ShowPage, which read m_Features.
    m_Features  = GetFeatures();
    LayOut();
    SharedSetup* shared = MenuController::GetShared();
    // Someone who doesn't choose the length in a shared setup begins on the ground page. Everyone
    // else begins on the first page.
    ShowPage(shared && !shared->GetChoosesLength());
    // Joins once the page is laid out, and before ShowChoices reports the current choices to the
    // same SharedSetup.
    if (shared)
        shared->Join(*this);
    ShowChoices();
}

void UIMatchSettings::LayOut()
{
    SetWords(m_HeaderText, m_Features.title);
    // Its titles name matches against the computer.
    m_HeaderText.Get()->GetGameObject().GetParent()->SetActive(!MenuController::GetShared());
    // At most one of the three overs panels shows: formats win over a test, and a test over the
    // plain row. A super over without formats shows none, as its length is fixed at 1.
    SetShown(m_OversPanel, !m_Features.isTest && !m_Features.isSuperOver && !m_Features.hasFormats);
    SetShown(m_TestPanel, m_Features.isTest && !m_Features.hasFormats);
    SetShown(m_CampaignPanel, m_Features.hasFormats);
    SetShown(m_Versus, m_Features.hasTeams);
    SetShown(m_ProCamera, m_Features.hasMatchButtons);
    SetShown(m_SingleMatchButtons, m_Features.hasMatchButtons);
    SetShown(m_Stakes, m_Features.hasStakes);
    SetShown(m_Wallet, !MenuController::GetShared());  // the others wait: the store would leave them
    m_DifficultyPanel.Get()->SetOffersCustom(m_Features.hasCustomDifficulty);
    m_KitBag.Get()->GetGameObject().SetActive(m_Features.hasKitBag);
    if (m_Features.hasKitBag)
        m_KitBag.Get()->Refresh();
    m_TeamWheel.Get()->GetGameObject().SetActive(!m_Features.hasTeams);
    m_Captain.Get()->GetGameObject().SetActive(!m_Features.hasTeams);
    // The exchange clears the flag as it reads it, so OfferTeams runs on the first show after
    // SetTournament and not again.
    if (m_Features.hasTeams)
        ShowTeams();
    else if (std::exchange(m_IsNewTournament, false))  // a player who comes back from the store keeps what he has chosen
        OfferTeams();
    // This only hides options; it doesn't move the choice. Whoever hides the chosen option must
    // also choose another, as OfferTeams does.
    m_Overs.Get()->GetOption(TwoOversOption).GetGameObject().SetActive(m_Features.hasTwoOvers);
    m_Overs.Get()->GetOption(FiftyOversOption).GetGameObject().SetActive(m_Features.hasFiftyOvers);
}

void UIMatchSettings::ShowTeams()
{
    if (!MenuController::Instance())
        return;  // the scene was started directly, without a match or tournament
    const MatchDraft& draft = MenuController::Instance()->GetDraft();
    m_UserSign.Get()->Show(draft.user.team);
    m_OpponentSign.Get()->Show(draft.opponent.team);
    m_Split.Get()->SetColors(GetTeamBackdrop(draft.user.team), GetTeamBackdrop(draft.opponent.team));
}

// Needs m_Tournament. LayOut calls it only when m_IsNewTournament is set, and SetTournament sets
// both together.
void UIMatchSettings::OfferTeams()
{
    GameDataReader::Instance().InitSingleMatchInfo(Defines::GameMode::TOURNAMENT);
    // OnInitialize chose two overs, which a tournament doesn't offer by default.
    m_Overs.Get()->SetChosen(FiveOversOption);
    // Each format begins with the last option of its row: with four options, that is index 3.
    for (const Handle<ChoiceRow>& format : { m_TestOvers, m_ODIOvers, m_T20Overs })
        format.Get()->SetChosen(format.Get()->GetCount() - 1);
    m_TeamWheel.Get()->SetTeams(m_Tournament->teams, 0);
    m_TeamWheel.Get()->ShowArrows(m_Tournament->teams.size() > 1);
}

// For shared setups only: GetShared must not be null here. It shows a length and difficulty given
// from outside in the widgets and, for a player who can't choose them, in the step text.
void UIMatchSettings::ShowLength(int overs, GameDifficulty difficulty)
{
    // Indexed by the value of the difficulty, so the three texts must stay in the order of
    // GameDifficulty and difficulty must be one of its first three values.
    constexpr const char* Words[] = { "{} overs, easy", "{} overs, medium", "{} overs, hard" };

    // A length that isn't among the options leaves the row as it was. The rain rule and the text
    // below still use the given overs.
    const auto option = std::ranges::find(OverOptions, overs, &OverOption::overs);
    if (option != OverOptions.end())
        m_Overs.Get()->SetChosen(static_cast<int>(option - OverOptions.begin()));
    m_DifficultyPanel.Get()->SetDifficulty(difficulty);
    m_MatchSettingPart2.Get()->SetAllowsRain(GetAllowsRain(overs));
    const SharedSetup& shared = *MenuController::GetShared();
    if (shared.GetChoosesLength())
        return;
    // The number is filled in before translation: 5 and hard give "5 overs, hard". A chooser is
    // added as a second sentence, such as "5 overs, hard. Sam chooses the ground".
    const std::string length =
        Language::Get().TranslateWords(fmt::format(fmt::runtime(Words[static_cast<int>(difficulty)]), overs));
    const std::string chooser = DescribeGroundChooser(shared);
    m_StepText.Get()->SetPlainText(chooser.empty() ? length : length + ". " + chooser);
}

void UIMatchSettings::OnRevealAnimationFinish()
{
    if (!MenuController::Instance() || MenuController::GetShared())
        return;
    // If CheckFTUE returns true, the offer is left to the tutorial's onFinished, so the two don't
    // overlap. Without a kit bag the tutorial isn't asked at all.
    if (!m_Features.hasKitBag || !m_KitBag.Get()->GetComponent<KitBagTutorial>()->CheckFTUE())
        OfferGuestStar();
}

void UIMatchSettings::OfferGuestStar()
{
    Ui::Get().focus.Set(m_GenericNextBtn.Get()->GetButton());
    MenuController::Instance()->GetComponent<GuestStarOffer>()->CheckAndShowGetElvanePopup();
}

void UIMatchSettings::ShowPage(bool isGroundPage)
{
    const SharedSetup* shared = MenuController::GetShared();
    // The first case that fits gives the text. A player who has to wait for someone else's choice
    // reads that person's name, whichever page is open.
    if (const std::string chooser = shared ? DescribeGroundChooser(*shared) : ""; !chooser.empty())
        m_StepText.Get()->SetPlainText(chooser);
    else if (shared && !shared->GetChoosesLength())
        SetWords(m_StepText, shared->GetFixedGround() ? "Choose the time of day" : "Choose the ground");
    else if (isGroundPage)
        SetWords(m_StepText, "Step 2 of 2: choose the ground");
    else if (m_Tournament)  // its settings can't be changed between two matches
        SetWords(m_StepText, m_Features.hasGroundPage ? "Step 1 of 2: for all matches" : "For all matches");
    else
        SetWords(m_StepText, m_Features.hasGroundPage ? "Step 1 of 2" : "");
    // Must agree with OnClickBack: in a shared setup the only way back is from the ground page to
    // the first page, for the player who chooses the length.
    backBtn.Get()->GetGameObject().SetActive(!shared || (isGroundPage && shared->GetChoosesLength()));
    SetShown(m_MatchSettingPart1, !isGroundPage);
    m_MatchSettingPart2.Get()->GetGameObject().SetActive(isGroundPage);
    if (!isGroundPage)
        return;
    // Worked out each time the ground page opens, since the player may have gone back and changed
    // the overs.
    m_Features.grounds.allowsRain = GetAllowsRain(GetChoices().overs);
    m_MatchSettingPart2.Get()->OnShowStadium(m_Features.grounds);
}

void UIMatchSettings::ShowChoices()
{
    // Kept up to date in a shared setup too, so it comes before the early return.
    SetWords(m_OversHint, OverOptions[static_cast<std::size_t>(m_Overs.Get()->GetChosen())].description);
    if (SharedSetup* shared = MenuController::GetShared())
    {
        m_GenericNextBtn.Get()->SetUIButtonType("NEXT", ButtonType::GREEN);
        // Leaves before rewards and entry cost: a shared setup shows its button as a plain green
        // one, without a price.
        return shared->OnChanged();
    }
    ShowRewards();
    ShowEntryCost();
}

void UIMatchSettings::ShowRewards()
{
    if (m_Features.hasFormats)
        return ShowTourRewards();
    const MatchChoices          choices = GetChoices();
    // A test is looked up with 0 overs, not with the overs of a day that GetChoices returns.
    std::vector<ItemAttributes> rewards =
        GetRewardsForSingleMatch(*GameDataReader::Instance().mSingleMatchRewardData, MatchResult::Won,
                                 m_Features.isTest ? 0 : choices.overs, choices.difficulty, MatchResult::None);
    // Empty rewards are removed first, so the remaining ones fill the slots from the left without
    // gaps.
    std::erase_if(rewards, [](const ItemAttributes& reward) { return reward.value <= 0; });
    for (std::size_t i = 0; i < m_Rewards.size(); ++i)
    {
        // With two rewards and three slots, the third slot is hidden. Rewards beyond the last slot
        // aren't shown.
        m_Rewards[i].Get()->GetGameObject().SetActive(i < rewards.size());
        if (i >= rewards.size())
            continue;
        m_Rewards[i].Get()->Init(rewards[i]);
        m_Rewards[i].Get()->Pop();
    }
}

// The coins of a match in each of its formats
void UIMatchSettings::ShowTourRewards()
{
    const CampaignOvers               overs = GetCampaignOvers();
    // Test stands with 0 here as well, whatever length is chosen for it. The slots take their
    // format by position, so m_Rewards may hold at most three.
    const std::pair<const char*, int> formats[]{ { "Test", 0 }, { "ODI", overs.oneDay }, { "T20", overs.t20 } };
    for (std::size_t i = 0; i < m_Rewards.size(); ++i)
    {
        const auto& [format, length] = formats[i];
        m_Rewards[i].Get()->GetGameObject().SetActive(true);
        // Only the first reward of a win is shown, so the table has to yield at least one for each
        // format.
        m_Rewards[i].Get()->Init(GetRewardsForSingleMatch(*GameDataReader::Instance().mSingleMatchRewardData, MatchResult::Won,
                                                          length, GetChoices().difficulty, MatchResult::None)
                                     .front(),
                                 format);
        m_Rewards[i].Get()->Pop();
    }
}

void UIMatchSettings::ShowEntryCost()
{
    // Without the rent, because no ground is settled yet when this is shown.
    const std::vector<ItemAttributes> costs    = GetCosts(std::nullopt);
    // A free match has no currency of its own, so the balance shows coins.
    const Wallet                      currency = costs.empty() ? Wallet::Coins : GetCurrencyOf(costs.front());
    m_BalanceIcon.Get()->SetIcon(GetCurrencyIcon(currency));
    SetWords(m_Balance, FormatAmount(GameManager::Instance()->GetUserWallet().Get(currency)));

    UIGenericButton& next       = *m_GenericNextBtn.Get();
    const bool       needsVideo = GetNeedsEntryVideo();
    // The video comes first because it also has no costs and would otherwise pass as free. With
    // costs, the button bears the first one only.
    if (needsVideo)
        next.SetAdButton("", "NEXT", ButtonType::YELLOW);
    else if (costs.empty())
        next.SetUIButtonType("NEXT", ButtonType::GREEN);
    else
        next.SetIconandCountButton("NEXT", currency, FormatAmount(costs.front().value), ButtonType::BLUE);
    // Follows the same order as the button. Without a ground page, Next leads directly to Start,
    // which pays; otherwise Start waits for the second page.
    SetWords(m_EntryNote, needsVideo                  ? "Entry is one short video."
                          : costs.empty()             ? "Entry is free."
                          : !m_Features.hasGroundPage ? "The entry fee is paid when you press Next."
                                                      : "The entry fee is paid when play starts.");
}

void UIMatchSettings::OnStoreButtonClick()
{
    OpenStore(*this, StoreBundleType::Gems);
}

void UIMatchSettings::OnSquadButtonClick()
{
    GetStateMachine()->SwitchState<UISquadSelection>();
}

void UIMatchSettings::OnClickBack()
{
    // Nothing may be left or closed while the guided tour is playing.
    if (GuidedTour::isFTUEPlaying())
        return;
    if (const SharedSetup* shared = MenuController::GetShared())
    {
        // Goes back one page at most and never leaves the screen, since the others are still in
        // the setup.
        if (shared->GetChoosesLength() && !m_MatchSettingPart1.Get()->GetIsActive())
            ShowPage(false);
        return;
    }
    // Each press undoes one layer: first the difficulty window, then the buff panel, then the
    // ground page, and only then the screen itself.
    if (m_DifficultyPanel.Get()->GetIsWindowOpen())
        return m_DifficultyPanel.Get()->CloseWindow();
    if (m_KitBag.Get()->IsBuffPanelActive())
        return m_KitBag.Get()->OnClosePanelClick();
    if (!m_MatchSettingPart1.Get()->GetIsActive())
        return ShowPage(false);

    // The widgets keep their values while the screen is hidden, so leaving it for good puts them
    // back for the next setup.
    m_Overs.Get()->SetChosen(FiveOversOption);
    ResetDifficulty();
    if (m_Tournament)
        return m_Tournament->onBack();
    // Without a MenuController there is no team selection to return to, so the base class decides.
    if (!MenuController::Instance())
        return AnimatableState::OnClickBack();
    MenuController::Instance()->GetComponent<GuestStarOffer>()->Reset();
    GetStateMachine()->SwitchState<UITeamSelection>();
}
