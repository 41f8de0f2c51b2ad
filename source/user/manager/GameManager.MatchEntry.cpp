/*
 * Sets up, changes, saves and forgets the match in m_MatchTerms. The kind picks the save slot, so
 * SetMatchKind has to come before calls that load, save or delete. Whole entries pass through
 * TakeEntry, whether they come from a save, a mode or a highlight, and the small setters then
 * change single fields. These setters don't write to the save: that takes SaveGameEntryPrefs.
 */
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
#include "match/gameplay/MatchSave.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/ActiveQuality.h"
#include "user/profile/ProCamera.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

#include <numeric>

namespace
{
constexpr int PlayersInATeam = 11;
}

void GameManager::SetMatchKind(const MatchKind& kind)
{
    m_MatchTerms.kind = kind;
    LoggerUtil::Log("Setting MatchType: " + ToText(kind.matchType));
    ActivateSelectedTiers();
}

// A highlight keeps the entry that was taken before this call. Otherwise the entry is replaced by
// the saved one, or by an empty one if nothing was saved or loading isn't wanted. An empty
// customRMS stands for the slot of the current kind. The outcome of the last match is cleared in
// both cases.
void GameManager::Initialize(bool isHighlightSim, const std::string& customRMS, bool dontLoadGameEntryPrefs)
{
    m_MatchTerms.isHighlightMatch = isHighlightSim;
    if (!isHighlightSim)
    {
        std::optional<GameEntryPrefs> saved;
        if (!dontLoadGameEntryPrefs)
            saved = GamePrefsManager::Instance().Load<GameEntryPrefs>(
                { .customName = customRMS.empty() ? m_MatchTerms.kind.GetSaveSlot() : customRMS, .match = m_MatchTerms.kind });
        TakeEntry(saved.value_or(GameEntryPrefs()));
    }
    // The coloured timing bar belongs to one difficulty.
    if (const MatchSettings* match = GetMatchSettings(); match && match->difficulty_batting != match->difficulty_bowling)
        Settings::SetIsOn(Settings::Switch::GreenBar, false);

    isGameForfeited     = false;
    // Lets a lost network open its popup again, after EndOnlineMatch had stopped that.
    m_IsOnlineMatchOver = false;
    UserMatchResult     = MatchResult::None;
    m_MatchTerms.BattingCamSelected =
        m_UserProfile ? GetBattingCamInForce(*m_UserProfile, !IsSinglePlayer()) : BattingCam::Normal;
    BowlingCamSelected = Settings::GetBowlingCam();
    // What was chosen during a match, or in an earlier run, holds from the next one.
    ApplyQualityLevel(*this);
}

// An entry without a squad for the opponent gets the numbers 0 to 10. A squad that isn't empty
// stays as it is, whatever its size.
void GameManager::TakeEntry(GameEntryPrefs entry)
{
    m_MatchTerms.entry = std::move(entry);
    if (!m_MatchTerms.entry.opponentSelectedSquad.empty())
        return;
    m_MatchTerms.entry.opponentSelectedSquad.resize(PlayersInATeam);
    std::iota(m_MatchTerms.entry.opponentSelectedSquad.begin(), m_MatchTerms.entry.opponentSelectedSquad.end(), 0);
}

// GetTeamInfo also looks through the online teams, so SetOnlineTeams has to come before an entry
// that names one of them.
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

// The check comes first, so that a refused entry doesn't cost the player his saved match.
// Initialize puts an empty entry in place, so the new one can only be taken after it.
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

void GameManager::SetMatchSettings(const MatchSettings& settings)
{
    m_MatchTerms.entry.matchSettings = settings;
}

void GameManager::SetIsUserBatting(bool isBatting)
{
    m_MatchTerms.entry.isUserBatting = isBatting;
}

void GameManager::SetIsMatchActive(bool isActive)
{
    m_MatchTerms.entry.isMatchActive = isActive;
}

void GameManager::SetToss(Defines::TossResult toss)
{
    m_MatchTerms.entry.tossResult        = toss;
    m_MatchTerms.entry.isUserWonTheToss  = GetHasUserWonToss(toss);
    m_MatchTerms.entry.isUserBatting     = GetDoesUserBatFirst(toss);
    m_MatchTerms.entry.isTossScreenShown = true;
}

void GameManager::CountMatch()
{
    // Counts first, then copies: after 4 matches, both numbers become 5. The profile isn't saved
    // here.
    m_MatchTerms.entry.currentMatchNumber = ++m_UserProfile->noOfMatchesPlayed;
}

GameEntryPrefs GameManager::GetGameEntryPrefObj() const
{
    // Works on a copy, because isElvaneAddedToSquad is worked out from the match terms and the
    // field in m_MatchTerms.entry isn't kept up to date here.
    GameEntryPrefs entry       = m_MatchTerms.entry;
    entry.isElvaneAddedToSquad = m_MatchTerms.GetIsElvaneAddedToSquad();
    return entry;
}

// Picks the slot by the same rule as Initialize, so a match saved under a name is found again
// under that name and kind.
bool GameManager::SaveGameEntryPrefs(const std::string& customRMS)
{
    return GamePrefsManager::Instance().Save(
        GetGameEntryPrefObj(),
        { .customName = customRMS.empty() ? m_MatchTerms.kind.GetSaveSlot() : customRMS, .match = m_MatchTerms.kind });
}

// The entry has to be taken before Initialize, which doesn't fill it for a highlight but does read
// its settings. Who bats comes from the toss again, not from the value in the entry, which may
// belong to a later innings.
void GameManager::LoadEntryPrefsFromHighlights(const GameEntryPrefs& entry)
{
    TakeEntry(entry);
    m_MatchTerms.entry.isUserBatting = GetDoesUserBatFirst(entry.tossResult);
    LoggerUtil::Log(fmt::format("GameManager :: Initialize :: isHighlightMatch condition isUserBatting {}",
                                m_MatchTerms.entry.isUserBatting));
    Initialize(true, {}, false);
}

void GameManager::SetUpQuickMatch()
{
    constexpr int India = 2, Australia = 0;
    // If one of the teams is missing from the tables, the earlier entry stays.
    SetMatchEntry({ .userTeam      = India,
                    .opponentTeam  = Australia,
                    .matchSettings = MatchSettings{ .overs      = GetGameMode() == Defines::GameMode::SUPER_OVER ? 1 : 2,
                                                    .difficulty = "MEDIUM" },
                    .isUserBatting = true });
}

// A match has two saves, its entry and its state in play, and both must go. Entries saved under a
// custom name aren't touched.
void GameManager::DeleteSavedMatch()
{
    m_MatchTerms.entry.isMatchActive = false;
    GamePrefsManager::Instance().Delete<GameEntryPrefs>(
        { .customName = m_MatchTerms.kind.GetSaveSlot(), .match = m_MatchTerms.kind });
    GamePrefsManager::Instance().Delete<InGameDataPrefs>(GetMatchDocument());
}

// After a normal match the save is gone, so Initialize finds none and starts with an empty entry.
// After a highlight nothing is deleted, and the player's own saved match of this kind comes back.
void GameManager::Reset()
{
    if (!m_MatchTerms.isHighlightMatch)
        DeleteSavedMatch();
    Initialize(false, {}, false);
}

void GameManager::BeginAnew()
{
    SetMatchKind({});
    // Skips loading, so the saved match stays on disk but isn't taken up.
    Initialize(false, {}, true);
    GameSpeed::Get().SetPlaybackSpeed(1);
    GameSpeed::Get().SetTimeScale(1);
    GuidedTour::End();
    dontShowMPReconnectionUI = false;
}
