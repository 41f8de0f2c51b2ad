#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchTerms.h"
#include "core/defines/PlayerDefines.h"
#include "core/defines/SceneDefines.h"
#include "data/tables/TeamInfo.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "user/manager/DeviceTiers.h"

#include <memory>
#include <string>
#include <vector>

class TimerManager;
class UILoadingScreen;
class UserWallet;
enum class Reachability;
struct StadiumData;
struct UserProfile;

// The one manager of the whole run. It comes with the first scene that holds it and survives every other. It knows the
// match that is set up or played, the teams, and the player's profile.
class GameManager : public Component
{
    REFLECTED(GameManager);

public:
    GameManager();
    ~GameManager() override;

    // None before its scene has loaded.
    static GameManager* Instance() { return s_Instance.Get(); }
    void                DestroyInstance();

    // True once the first one has read its tables and the player's progress.
    static inline bool _IsInitialized = false;

    // For answers to what the player has just done: they replace earlier messages. News wait their turn with Toasts::Raise.
    void showToastOnUiThread(std::string_view text, bool isInGame) const;
    void showToastWithLongLength(std::string_view text) const { showToastOnUiThread(text, false); }

    // Which match it is: a mode sets all of it when it is entered. Each kind has a saved match of its own.
    const MatchKind&   GetMatchKind() const { return m_MatchTerms.kind; }
    void               SetMatchKind(const MatchKind& kind);
    Defines::GameMode  GetGameMode() const { return GetMatchKind().gameMode; }
    Defines::MatchType GetMatchType() const { return GetMatchKind().matchType; }
    void               SetMatchType(Defines::MatchType type) { m_MatchTerms.kind.matchType = type; }
    bool               IsSinglePlayer() const { return !m_MatchTerms.GetIsOnline(); }

    // The match that comes next or is played. Its mode makes the whole entry and hands it over in one call. False if no such
    // match can be played: nothing has changed then.
    const MatchTerms&     GetMatchTerms() const { return m_MatchTerms; }
    const GameEntryPrefs& GetMatchEntry() const { return m_MatchTerms.entry; }
    const MatchSettings*  GetMatchSettings() const { return m_MatchTerms.GetSettings(); }
    bool                  BeginMatch(GameEntryPrefs entry);     // in place of the saved match of this kind
    bool                  SetMatchEntry(GameEntryPrefs entry);  // leaves the saved match alone

    // What is decided between that and the first ball, or changes in play
    void SetMatchSettings(const MatchSettings& settings);
    void SetToss(Defines::TossResult toss);
    void SetIsUserBatting(bool isBatting);
    void SetIsMatchActive(bool isActive);
    void SetBattingCam(BattingCam camera) { m_MatchTerms.BattingCamSelected = camera; }
    void SetElvaneModelType(Defines::ElvaneModelType age) { m_MatchTerms.mElvaneModeltype = age; }
    void CountMatch();  // as the player's next one

    MatchResult UserMatchResult    = MatchResult::None;
    bool        isGameForfeited    = false;
    BowlingCam  BowlingCamSelected = BowlingCam::Normal;

    bool isTournament() const { return GetGameMode() == Defines::GameMode::TOURNAMENT; }

    // Fills the entry for the next match: from the save, or with nothing chosen yet.
    void           Initialize(bool isHighlightSim, const std::string& customRMS, bool dontLoadGameEntryPrefs);
    GameEntryPrefs GetGameEntryPrefObj() const;  // the entry as it would be saved
    bool           SaveGameEntryPrefs(const std::string& customRMS = {});
    void           LoadEntryPrefsFromHighlights(const GameEntryPrefs& entry);
    void           SetUpQuickMatch();   // a short one between two teams, when nothing was chosen
    void           Reset();             // the match is over or left: forgets its save too
    void           BeginAnew();         // between modes: no match is set up, time runs, no guide plays. Saved matches stay
    void           DeleteSavedMatch();  // only that: the entry stays for the screens that still show the match

    // The player's progress
    UserProfile&  GetUserProfile() { return *m_UserProfile; }
    UserWallet&   GetUserWallet();
    TimerManager& GetTimerManager() { return *m_TimerManager; }
    void          LoadUserProfileData();
    bool          SaveUserProfileData();
    int           TempGachaID();  // the next pack's

    // Teams and stadiums
    const std::vector<TeamInfo>& GetTeams() const { return m_TeamInfo; }
    const TeamInfo*              GetTeamInfo(int teamId) const;
    void                         SetOnlineTeams(std::vector<TeamInfo> teams) { m_OnlineTeams = std::move(teams); }
    bool                         isStadiumDlcBased(StadiumTags stadium) const;
    bool                         isStadiumAvailML(StadiumTags stadium) const;
    std::string                  getStadiumName(StadiumTags stadium) const;
    std::string                  GetStadiumSceneName() const;  // of this match
    const StadiumData*           GetStadimData(StadiumTags stadium) const;

    // Leaves the scene for another, behind the loading screen. Coming from the sign-in, that is what is seen already.
    void LoadLevelAsync(Defines::SceneID scene, bool isLoginToMainMenu = false);

    // While the network is gone in an online match, a popup shows and time stands still. Not after the match is over for this
    // player: then he can go on without a network.
    void ForceCloseNoInternetPopup();
    void EndOnlineMatch();

    void OnNoAdsCoolDownTimerOver();  // the days without adverts that he paid for have passed

    // What this device can show. The player's choice lasts for this run, and counts from the next game mode that is set.
    void       SetQualityTier(ShaderTier shaderTier, MemoryTier memoryTier);
    void       OnApplyDeviceConfiguration();  // back to what was detected
    void       ActivateSelectedTiers();
    ShaderTier ActiveShaderTier = ShaderTier::ShaderTier1;
    MemoryTier ActiveMemoryTier = MemoryTier::MemoryTier1;

    // What the start-up and the screens tell each other
    float buttonClickedTimeStamp   = 0;
    bool  isSplashLoadingInIt      = false;
    bool  isLandedOnHomeScreen     = false;
    bool  dontShowMPReconnectionUI = false;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void                       LoadTables();
    const StadiumAvailability* FindStadium(StadiumTags stadium) const;
    bool                       CheckEntry(const GameEntryPrefs& entry) const;
    void                       TakeEntry(GameEntryPrefs entry);
    void                       OnFocused(bool isFocused);
    void                       OnPaused(bool isPaused);
    void                       OnInternetStatusChanged(Reachability reachability);
    Routine                    LoadLevel(Defines::SceneID scene, bool isLoginToMainMenu);
    UILoadingScreen*           GetUILoadingScreen();

    static inline Handle<GameManager> s_Instance;

    MatchTerms                       m_MatchTerms;
    std::unique_ptr<UserProfile>     m_UserProfile;
    std::unique_ptr<TimerManager>    m_TimerManager;
    std::vector<TeamInfo>            m_TeamInfo;
    std::vector<TeamInfo>            m_OnlineTeams;  // the players' own, of the online match
    std::vector<StadiumAvailability> m_StadiumAvailData;
    Handle<UILoadingScreen>          m_UILoadingScreen;
    bool                             m_IsLoadingLevel = false;
    DeviceTiers                      m_DetectedTiers;
    DeviceTiers                      m_SelectedTiers;
    bool                             isNoInternetPopupActive = false;
    bool                             m_IsOnlineMatchOver     = false;
};
