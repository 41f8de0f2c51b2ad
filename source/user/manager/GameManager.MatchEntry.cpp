#include "user/manager/GameManager.h"
#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/logging/LoggerUtil.h"
#include "core/settings/Settings.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/GameSpeed.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/ActiveQuality.h"
#include "user/profile/ProCamera.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

#include <numeric>

namespace
{
constexpr int PlayersInATeam = 11;

struct NewBallRule
{
    int moreOversADayThan;
    int oversForNewBall;
};

// A shorter Test day has its new ball earlier.
constexpr NewBallRule NewBallRules[]{ { 84, Defines::oversForEveryNewBall }, { 54, 52 }, { 24, 25 } };
}

REFLECT(GameEntryPrefs)
{
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(matchSettings);
    FIELD(isUserBatting);
    FIELD(isMatchActive);
    FIELD(tossResult);
    FIELD(userSelectedSquad);
    FIELD(opponentSelectedSquad);
    FIELD(isTossScreenShown);
    FIELD(isUserWonTheToss);
    FIELD(pitchType);
    FIELD(highlightFileName);
    FIELD(isHighlightSaved);
    FIELD(isElvaneAddedToSquad);
    FIELD(numOfAutoplayDone);
    FIELD(currentMatchNumber);
}

void GameManager::SetMatchKind(const MatchKind& kind)
{
    m_MatchKind = kind;
    LoggerUtil::Log("Setting MatchType: " + ToText(kind.matchType));
    ActivateSelectedTiers();
}

bool GameManager::isDomesticTournament() const
{
    // The auction's league isn't in the table.
    const TournamentData* cup = GameDataReader::Instance().GetTournamentData(m_MatchKind.tournamentType);
    return isTournament() && (!cup || !cup->config.isInternational);
}

Defines::ElvaneModelType GameManager::GetElvaneModelType() const
{
    return GetGameMode() == Defines::GameMode::LEGEND_MODE ? mElvaneModeltype : Defines::ElvaneModelType::Thirty_Five_Years;
}

bool GameManager::IsSinglePlayer() const
{
    return !Has(GetMatchType(), Defines::MatchType::MULTIPLAYER | Defines::MatchType::RANKED_MULTIPLAYER);
}

bool GameManager::GetHasPartners() const
{
    return Has(GetMatchType(), Defines::MatchType::COOP | Defines::MatchType::_2PVS2P);
}

bool GameManager::GetIsElvaneAddedToSquad() const
{
    return m_MatchEntry->isElvaneAddedToSquad && !Has(GetMatchType(), Defines::MatchType::MULTIPLAYER);
}

void GameManager::Initialize(bool isHighlightSim, const std::string& customRMS, bool dontLoadGameEntryPrefs)
{
    isHighlightMatch = isHighlightSim;
    if (!isHighlightSim)
    {
        std::optional<GameEntryPrefs> saved;
        if (!dontLoadGameEntryPrefs)
            saved = GamePrefsManager::Instance().Load<GameEntryPrefs>(
                { .customName = customRMS.empty() ? GetSaveSlot() : customRMS, .match = m_MatchKind });
        TakeEntry(saved.value_or(GameEntryPrefs()));
    }
    // The coloured timing bar belongs to one difficulty.
    if (const MatchSettings* match = GetMatchSettings(); match && match->difficulty_batting != match->difficulty_bowling)
        Settings::SetIsOn(Settings::Switch::GreenBar, false);

    isGameForfeited     = false;
    m_IsOnlineMatchOver = false;
    UserMatchResult     = MatchResult::None;
    BattingCamSelected  = m_UserProfile ? GetBattingCamInForce(*m_UserProfile, !IsSinglePlayer()) : BattingCam::Normal;
    BowlingCamSelected  = Settings::GetBowlingCam();
    // What was chosen during a match, or in an earlier run, holds from the next one.
    ApplyQualityLevel(*this);
}

void GameManager::TakeEntry(GameEntryPrefs entry)
{
    *m_MatchEntry = std::move(entry);
    if (!m_MatchEntry->opponentSelectedSquad.empty())
        return;
    m_MatchEntry->opponentSelectedSquad.resize(PlayersInATeam);
    std::iota(m_MatchEntry->opponentSelectedSquad.begin(), m_MatchEntry->opponentSelectedSquad.end(), 0);
}

bool GameManager::CheckEntry(const GameEntryPrefs& entry) const
{
    for (const int team : { entry.userTeam, entry.opponentTeam })
        if (!GetTeamInfo(team))
        {
            Log::Error("The next match isn't set up: there is no team " + std::to_string(team) + ".");
            return false;
        }
    return true;
}

bool GameManager::BeginMatch(GameEntryPrefs entry)
{
    if (!CheckEntry(entry))
        return false;
    DeleteSavedMatch();
    Initialize(false, {}, true);
    TakeEntry(std::move(entry));
    return true;
}

bool GameManager::SetMatchEntry(GameEntryPrefs entry)
{
    if (!CheckEntry(entry))
        return false;
    TakeEntry(std::move(entry));
    return true;
}

const MatchSettings* GameManager::GetMatchSettings() const
{
    return m_MatchEntry->matchSettings ? &*m_MatchEntry->matchSettings : nullptr;
}

void GameManager::SetMatchSettings(const MatchSettings& settings)
{
    m_MatchEntry->matchSettings = settings;
}

void GameManager::SetIsUserBatting(bool isBatting)
{
    m_MatchEntry->isUserBatting = isBatting;
}

void GameManager::SetIsMatchActive(bool isActive)
{
    m_MatchEntry->isMatchActive = isActive;
}

void GameManager::SetToss(Defines::TossResult toss)
{
    m_MatchEntry->tossResult        = toss;
    m_MatchEntry->isUserWonTheToss  = GetHasUserWonToss(toss);
    m_MatchEntry->isUserBatting     = GetDoesUserBatFirst(toss);
    m_MatchEntry->isTossScreenShown = true;
}

void GameManager::CountMatch()
{
    m_MatchEntry->currentMatchNumber = ++m_UserProfile->noOfMatchesPlayed;
}

GameEntryPrefs GameManager::GetGameEntryPrefObj() const
{
    GameEntryPrefs entry       = *m_MatchEntry;
    entry.isElvaneAddedToSquad = GetIsElvaneAddedToSquad();
    return entry;
}

bool GameManager::SaveGameEntryPrefs(const std::string& customRMS)
{
    return GamePrefsManager::Instance().Save(
        GetGameEntryPrefObj(), { .customName = customRMS.empty() ? GetSaveSlot() : customRMS, .match = m_MatchKind });
}

void GameManager::LoadEntryPrefsFromHighlights(const GameEntryPrefs& entry)
{
    TakeEntry(entry);
    m_MatchEntry->isUserBatting = GetDoesUserBatFirst(entry.tossResult);
    LoggerUtil::Log(
        fmt::format("GameManager :: Initialize :: isHighlightMatch condition isUserBatting {}", m_MatchEntry->isUserBatting));
    Initialize(true, {}, false);
}

void GameManager::SetUpQuickMatch()
{
    constexpr int India = 2, Australia = 0;
    SetMatchEntry({ .userTeam      = India,
                    .opponentTeam  = Australia,
                    .matchSettings = MatchSettings{ .overs      = GetGameMode() == Defines::GameMode::SUPER_OVER ? 1 : 2,
                                                    .difficulty = "MEDIUM" },
                    .isUserBatting = true });
}

std::string GameManager::GetSaveSlot() const
{
    if (GetGameMode() == Defines::GameMode::TOURNAMENT)
        return "Tournament" + std::to_string(static_cast<int>(m_MatchKind.tournamentType));
    return GetGameMode() == Defines::GameMode::LEGEND_MODE ? "Campaign" + std::to_string(m_MatchKind.legendaryCampaignID)
                                                           : std::string();
}

std::string GameManager::GetMatchDocumentName() const
{
    const std::string slot = GetSaveSlot();
    return slot.empty() ? ToText(GetGameMode()) : slot;
}

void GameManager::DeleteSavedMatch()
{
    m_MatchEntry->isMatchActive = false;
    GamePrefsManager::Instance().Delete<GameEntryPrefs>({ .customName = GetSaveSlot(), .match = m_MatchKind });
    // The record belongs to the match folder, which this one can't include.
    if (const Type* record = Type::Find("InGameDataPrefs"))
        GamePrefsManager::Instance().Delete(*record, { .customName = GetMatchDocumentName(), .match = m_MatchKind });
}

void GameManager::Reset()
{
    if (!isHighlightMatch)
        DeleteSavedMatch();
    Initialize(false, {}, false);
}

void GameManager::BeginAnew()
{
    SetMatchKind({});
    Initialize(false, {}, true);
    GameSpeed::Get().SetPlaybackSpeed(1);
    GameSpeed::Get().SetTimeScale(1);
    GuidedTour::End();
    dontShowMPReconnectionUI = false;
}

int GameManager::TestNumOfOversInADay() const
{
    const MatchSettings* match = GetMatchSettings();
    return match && match->overs > 0 ? match->overs : Defines::testNumOfOversInADay;
}

int GameManager::OversForEveryNewBall() const
{
    for (const NewBallRule& rule : NewBallRules)
        if (TestNumOfOversInADay() > rule.moreOversADayThan)
            return rule.oversForNewBall;
    return 0;
}
