/*
 * Shows one challenge before it is played and starts its match. The number comes from
 * ChallengeCanvasController; OnShow looks up its row and fills in the texts, teams, goals, rewards
 * and prices. Both start buttons lead to Start, which first sees to the jerseys and then lets
 * EnterMatch begin the match. Two fields carry the state in between: ShowPrices sets
 * m_IsResumable, ShowLack sets m_Lack, and OnUpdate asks again for as long as something is
 * lacking.
 */
#include "modes/challenges/ChallengeDetailsView.h"

#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "modes/challenges/ChallengeButtonsView.h"
#include "modes/challenges/ChallengeCanvasController.h"
#include "modes/challenges/ChallengeMode.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/ChallengeTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/Grounds.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/downloads/AssetDependencies.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

// Nothing in this class assigns the listed handles or calls the two listed methods, so both rely
// on being registered here. A new handle or button method needs its line too.
REFLECT(ChallengeDetailsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_LevelNoText);
    FIELD(m_ChallengeHeaderText);
    FIELD(m_ChallengeDescText);
    FIELD(m_UserTeam);
    FIELD(m_OppTeam);
    FIELD(m_DateText);
    FIELD(m_LocationText);
    FIELD(m_Objectives);
    FIELD(m_EntryFees);
    FIELD(m_EntryFeesCoinsText);
    FIELD(m_EntryFeesEnergyText);
    FIELD(m_Reward);
    FIELD(m_RewardsCoinsText);
    FIELD(m_TicketsReward);
    FIELD(m_RewardsTicketsText);
    FIELD(m_EnterChallengeButton);
    FIELD(m_EnterText);
    FIELD(m_FreshStartButton);
    FIELD(m_FreshStartEntryValue);
    FIELD(m_LackText);
    METHOD(OnEnter);
    METHOD(OnFreshStart);
}

namespace
{
// In the order of the screens
std::vector<std::string> GetAllObjectivesStrings(const ChallengeData& challenge)
{
    std::vector<std::string> texts{ challenge.teamObjective, challenge.player1_objective, challenge.player2_objective,
                                    challenge.partnership_objective, challenge.wickets_objective };
    // Without the empty ones the rest move up. If only the team and the wickets have a goal, they
    // come out as entries 0 and 1, and the screen shows no gap between them.
    std::erase(texts, "");
    return texts;
}

// Jerseys that have to be downloaded.
std::vector<DLC_Asset> FindJerseys(const Match_Settings& match)
{
    // A side whose team is unknown, or whose team names no bundle, adds nothing, so the list can
    // be empty.
    std::vector<DLC_Asset> jerseys;
    for (const int side : { match.UserTeam, match.OpponenetTeam })
        if (const TeamInfo* team = GameManager::Instance()->GetTeamInfo(side); team && !team->m_AssetBundleName.empty())
            jerseys.push_back({ .name = team->m_AssetBundleName });
    return jerseys;
}
}

void ChallengeDetailsView::OnShow()
{
    const int             number    = ChallengeCanvasController::Instance()->GetChallenge();
    const GameDataReader& tables    = GameDataReader::Instance();
    const ChallengeData*  challenge = tables.GetChallengeDataWithNumber(number);
    // Without a row for this number the screen keeps what it showed before.
    if (!challenge)
        return;
    ChallengeCanvasController::ShowHeader(GetGameObject(), tables.GetTierNoForChallenge(number));
    SetWords(m_LevelNoText, fmt::format("LEVEL {}", number));
    SetWords(m_ChallengeHeaderText, challenge->Tag);
    SetWords(m_ChallengeDescText, challenge->Description);
    SetWords(m_DateText, fmt::format("DATE: {}", challenge->dateToDisplay));
    // The label and the place are translated one by one and then joined, so the result is set as
    // plain text.
    m_LocationText.Get()->SetPlainText(Language::Get().TranslateWords("VENUE") + ": " +
                                       Language::Get().TranslateWords(challenge->stadiumToDisplay));
    // If the settings can't be found, the team signs, the jerseys and the check of the ground are
    // left out, but the rest of the screen is still filled.
    const std::optional<Match_Settings> match = tables.GetChallengeMatchSettings(challenge->matchSettingsFileName);
    if (match)
    {
        m_UserTeam.Get()->Show(match->UserTeam);
        m_OppTeam.Get()->Show(match->OpponenetTeam);
        GetComponent<AssetDependencies>()->SetDependencies(FindJerseys(*match));
    }

    const std::vector<std::string> objectives = GetAllObjectivesStrings(*challenge);
    for (std::size_t i = 0; i < m_Objectives.size(); ++i)
    {
        m_Objectives[i].Get()->GetGameObject().GetParent()->SetActive(i < objectives.size());
        m_Objectives[i].Get()->SetPlainText(i < objectives.size() ? TranslateGoal(objectives[i]) : "");
    }

    ShowRewards(*challenge);
    ShowPrices(challenge->EntryFees_Coins, challenge->EntryFees_Energy, GetCanGoOn(number));
    if (match)
        std::ignore = CheckGroundIsDownloaded(match->stadium);  // offers the download before the player wants to enter
}

void ChallengeDetailsView::ShowRewards(const ChallengeData& challenge)
{
    constexpr int                     MostStars = 3;
    // Asks for the rewards of a win with all three stars, so the screen names the most that can be
    // earned.
    const std::vector<ItemAttributes> rewards   = GetChallengeRewards(challenge, MostStars);
    const auto                        getAmount = [&rewards](Wallet currency) {
        // The first reward in this currency counts, and a currency that isn't among the rewards
        // gives 0.
        const auto reward = std::ranges::find(rewards, ToText(currency), &ItemAttributes::subType);
        return reward == rewards.end() ? 0 : reward->value;
    };
    const int coins = getAmount(Wallet::Coins), tickets = getAmount(Wallet::Tickets);
    SetShown(m_Reward, coins > 0 || tickets > 0);
    SetWords(m_RewardsCoinsText, FormatAmount(coins));
    SetShown(m_TicketsReward, tickets > 0);
    SetWords(m_RewardsTicketsText, std::to_string(tickets));
}

void ChallengeDetailsView::ShowPrices(int coins, int energy, bool isResumable)
{
    // Has to be set before ShowLack below, which reads it to decide whether the enter button
    // works.
    m_IsResumable = isResumable;
    SetShown(m_EntryFees, !isResumable);
    SetWords(m_EntryFeesCoinsText, FormatAmount(coins));
    SetWords(m_EntryFeesEnergyText, std::to_string(energy));
    SetWords(m_EnterText, isResumable ? "CONTINUE" : "ENTER");
    m_FreshStartButton.Get()->GetGameObject().SetActive(isResumable);
    SetWords(m_FreshStartEntryValue, std::to_string(energy));
    ShowLack(ChallengeLack::Nothing);
}

// If the player couldn't pay, the buttons stay disabled until there is enough energy or money. Going on costs nothing.
void ChallengeDetailsView::OnUpdate()
{
    // Once the lack is gone, ShowLack stores Nothing and enables the buttons, which also ends this
    // polling.
    if (m_Lack != ChallengeLack::Nothing)
        ShowLack(FindPresentLack());
}

void ChallengeDetailsView::ShowLack(ChallengeLack lack)
{
    m_Lack = lack;
    // An unfinished match can be continued even if the player can't pay for a new one, so only the
    // fresh start is blocked then.
    m_EnterChallengeButton.Get()->SetIsInteractable(lack == ChallengeLack::Nothing || m_IsResumable);
    m_FreshStartButton.Get()->SetIsInteractable(lack == ChallengeLack::Nothing);
    SetWords(m_LackText, lack == ChallengeLack::Energy  ? "Not enough energy"
                         : lack == ChallengeLack::Coins ? "Not enough coins"
                                                        : "");
}

ChallengeLack ChallengeDetailsView::FindPresentLack() const
{
    const int            number    = ChallengeCanvasController::Instance()->GetChallenge();
    const ChallengeData* challenge = GameDataReader::Instance().GetChallengeDataWithNumber(number);
    return challenge ? FindLack(*challenge, m_IsResumable) : ChallengeLack::Nothing;
}

// Leaves m_Lack and the message alone. While m_Lack is set, the next OnUpdate decides about the
// buttons again and overrules this.
void ChallengeDetailsView::SetCanEnter(bool canEnter)
{
    m_EnterChallengeButton.Get()->SetIsInteractable(canEnter);
    m_FreshStartButton.Get()->SetIsInteractable(canEnter);
}

void ChallengeDetailsView::OnEnter()
{
    // The same button means two things: it goes on with an unfinished match if there is one, and
    // otherwise starts from the beginning, which costs the entry fee.
    Start(m_IsResumable ? ChallengeStart::GoOn : ChallengeStart::Anew);
}

void ChallengeDetailsView::OnFreshStart()
{
    Start(ChallengeStart::Anew);
}

// If a jersey can't be downloaded, the match starts anyway: the team then wears another one.
void ChallengeDetailsView::Start(ChallengeStart how)
{
    const AssetDependencies& jerseys = *GetComponent<AssetDependencies>();
    // A download can end after this screen is gone, so the callback is tied to the life of the
    // view.
    const auto               enter   = WhileAlive(*this, [this, how] { EnterMatch(how); });
    // The order matters: ShowLack enables the buttons and clears m_Lack, so that OnUpdate leaves
    // them alone. Only after that can SetCanEnter disable them for the time of the download.
    ShowLack(ChallengeLack::Nothing);
    SetCanEnter(false);
    if (jerseys.checkIfDependenciesAvaialable())
        enter();
    else
        jerseys.DownloadDependencies(enter, enter);
}

// Runs only once: a second tap would pay again while the match is loading.
void ChallengeDetailsView::EnterMatch(ChallengeStart how)
{
    // Has to be found before StartChallenge takes the payment. With 5 energy and a price of 5
    // nothing is lacking now, but asked afterwards, the 0 that are left would look like a lack.
    // Going on costs nothing, so nothing can be lacking there.
    const ChallengeLack lack = how == ChallengeStart::Anew ? FindPresentLack() : ChallengeLack::Nothing;
    if (!StartChallenge(ChallengeCanvasController::Instance()->GetChallenge(), how))
        SetCanEnter(true);
    else if (lack != ChallengeLack::Nothing)
        ShowLack(lack);
}

void ChallengeDetailsView::OnClickBack()
{
    GetStateMachine()->SwitchState<ChallengeButtonsView>();
}
