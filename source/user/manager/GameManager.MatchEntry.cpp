#include "user/manager/GameManager.h"
#include "core/defines/Constants.h"
#include "core/settings/Settings.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/ActiveQuality.h"
#include "user/profile/ProCamera.h"
#include "user/profile/UserProfile.h"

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

bool GetIsUserBatting(Defines::TossResult toss)
{
    return toss == Defines::TossResult::kUserWonTheTossAndDecidedToBat ||
           toss == Defines::TossResult::kOpponentWonTheTossAndDecidedToBowl;
}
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

void GameManager::SetGameMode(Defines::GameMode mode)
{
    m_GameMode = mode;
    ActivateSelectedTiers();
}

bool GameManager::isDomesticTournament() const
{
    using enum TournamentType;
    constexpr std::array Leagues{ IPL_2022, IPL_2021, IPL_2013, IPL_2023, PAKISTAN_PREMIER_LEAGUE };
    return isTournament() && std::ranges::count(Leagues, tournamentType) > 0;
}

Defines::ElvaneModelType GameManager::GetElvaneModelType() const
{
    return m_GameMode == Defines::GameMode::LEGEND_MODE ? mElvaneModeltype : Defines::ElvaneModelType::Thirty_Five_Years;
}

void GameManager::SetMatchType(Defines::MatchType type)
{
    m_MatchType = type;
}

bool GameManager::IsSinglePlayer() const
{
    return !Has(m_MatchType, Defines::MatchType::MULTIPLAYER | Defines::MatchType::RANKED_MULTIPLAYER);
}

bool GameManager::GetHasPartners() const
{
    return Has(m_MatchType, Defines::MatchType::COOP | Defines::MatchType::_2PVS2P);
}

bool GameManager::GetIsElvaneAddedToSquad() const
{
    return m_IsElvaneAddedToSquad && !Has(m_MatchType, Defines::MatchType::MULTIPLAYER);
}

void GameManager::Initialize(bool isHighlightSim, const std::string& customRMS, bool dontLoadGameEntryPrefs)
{
    isHighlightMatch = isHighlightSim;
    if (!isHighlightSim)
        m_GameEntryPrefs = {};
    if (!isHighlightSim && !dontLoadGameEntryPrefs)
        if (std::optional<GameEntryPrefs> saved = GamePrefsManager::Instance().Load<GameEntryPrefs>(
                { .customName = customRMS.empty() ? GetSaveSlot() : customRMS, .mode = GetDocumentMode() }))
            m_GameEntryPrefs = std::move(*saved);
    TakeEntry(m_GameEntryPrefs);

    isGameForfeited    = false;
    UserMatchResult    = MatchResult::None;
    BattingCamSelected = m_UserProfile ? GetBattingCamInForce(*m_UserProfile, !IsSinglePlayer()) : BattingCam::Normal;
    BowlingCamSelected = Settings::GetBowlingCam();
    // What was chosen during a match, or in an earlier run, holds from the next one.
    ApplyQualityLevel(*this);
}

void GameManager::TakeEntry(const GameEntryPrefs& entry)
{
    userTeam      = entry.userTeam;
    opponentTeam  = entry.opponentTeam;
    matchSettings = entry.matchSettings;
    // The coloured timing bar belongs to one difficulty.
    if (matchSettings && matchSettings->difficulty_batting != matchSettings->difficulty_bowling)
        Settings::SetIsOn(Settings::Switch::GreenBar, false);

    isMatchActive                = entry.isMatchActive;
    tossResult                   = entry.tossResult;
    isUserBatting                = isHighlightMatch ? GetIsUserBatting(tossResult) : entry.isUserBatting;
    userSelectedSquadIndices     = entry.userSelectedSquad;
    opponentSelectedSquadIndices = entry.opponentSelectedSquad;
    if (opponentSelectedSquadIndices.empty())
    {
        opponentSelectedSquadIndices.resize(PlayersInATeam);
        std::iota(opponentSelectedSquadIndices.begin(), opponentSelectedSquadIndices.end(), 0);
    }
    m_IsElvaneAddedToSquad = entry.isElvaneAddedToSquad;
    currentmatchNumber     = entry.currentMatchNumber;
    isTossScreenShown      = entry.isTossScreenShown;
    isUserWonTheToss       = entry.isUserWonTheToss;
}

GameEntryPrefs& GameManager::GetGameEntryPrefObj()
{
    m_GameEntryPrefs.userTeam              = userTeam;
    m_GameEntryPrefs.opponentTeam          = opponentTeam;
    m_GameEntryPrefs.matchSettings         = matchSettings;
    m_GameEntryPrefs.isUserBatting         = isUserBatting;
    m_GameEntryPrefs.isMatchActive         = isMatchActive;
    m_GameEntryPrefs.tossResult            = tossResult;
    m_GameEntryPrefs.userSelectedSquad     = userSelectedSquadIndices;
    m_GameEntryPrefs.opponentSelectedSquad = opponentSelectedSquadIndices;
    m_GameEntryPrefs.isTossScreenShown     = isTossScreenShown;
    m_GameEntryPrefs.isUserWonTheToss      = isUserWonTheToss;
    m_GameEntryPrefs.isElvaneAddedToSquad  = GetIsElvaneAddedToSquad();
    m_GameEntryPrefs.currentMatchNumber    = currentmatchNumber;
    return m_GameEntryPrefs;
}

bool GameManager::SaveGameEntryPrefs(const std::string& customRMS)
{
    return GamePrefsManager::Instance().Save(
        GetGameEntryPrefObj(), { .customName = customRMS.empty() ? GetSaveSlot() : customRMS, .mode = GetDocumentMode() });
}

void GameManager::LoadEntryPrefsFromHighlights(const GameEntryPrefs& entry)
{
    m_GameEntryPrefs = entry;
    Initialize(true, {}, false);
}

void GameManager::SetUpQuickMatch()
{
    constexpr int India = 2, Australia = 0;
    userTeam      = India;
    opponentTeam  = Australia;
    matchSettings = MatchSettings{ .overs = m_GameMode == Defines::GameMode::SUPER_OVER ? 1 : 2, .difficulty = "MEDIUM" };
    isUserBatting = true;
}

std::string GameManager::GetSaveSlot() const
{
    if (m_GameMode == Defines::GameMode::TOURNAMENT)
        return "Tournament" + std::to_string(static_cast<int>(tournamentType));
    return m_GameMode == Defines::GameMode::LEGEND_MODE ? "Campaign" + std::to_string(legendaryCampaignID) : std::string();
}

std::string GameManager::GetMatchDocumentName() const
{
    const std::string slot = GetSaveSlot();
    return slot.empty() ? ToText(m_GameMode) : slot;
}

void GameManager::DeleteSavedMatch()
{
    isMatchActive = false;
    GamePrefsManager::Instance().Delete<GameEntryPrefs>({ .customName = GetSaveSlot(), .mode = GetDocumentMode() });
    // The record belongs to the match folder, which this one can't include.
    if (const Type* record = Type::Find("InGameDataPrefs"))
        GamePrefsManager::Instance().Delete(*record, { .customName = GetMatchDocumentName(), .mode = GetDocumentMode() });
}

void GameManager::Reset()
{
    if (!isHighlightMatch)
        DeleteSavedMatch();
    Initialize(false, {}, false);
}

int GameManager::TestNumOfOversInADay() const
{
    return matchSettings && matchSettings->overs > 0 ? matchSettings->overs : Defines::testNumOfOversInADay;
}

int GameManager::OversForEveryNewBall() const
{
    for (const NewBallRule& rule : NewBallRules)
        if (TestNumOfOversInADay() > rule.moreOversADayThan)
            return rule.oversForNewBall;
    return 0;
}
