#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/match/AgreedMatch.h"
#include "online/match/turns/Countdown.h"
#include "online/session/MLEventCodes.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/UITeamSelection.h"

#include <map>

struct MLEventData;
struct RoomEvent;
struct SeatedPlayer;

// Takes two players who have found each other through the set-up screens, and into their match. Both are always on the same screen.
// Who doesn't choose in time plays with the team and ground that he sees there, and with his last eleven.
class OnlineSetup : public Component, public SharedSetup
{
    REFLECTED(OnlineSetup);

public:
    // Their own cards are among the teams that they may choose. If a game is killed and comes back, both begin anew.
    static void Begin(const AgreedMatch& match);
    static bool GetIsDue() { return s_Match.has_value(); }

    std::string                GetPlayerName(bool isUser) const override;
    std::optional<StadiumTags> GetFixedGround() const override;
    std::vector<int>           GetLastEleven(int team) const override;

    void Join(UITeamSelection& screen) override;
    void Join(UIMatchSettings& screen) override;
    void Join(SquadScreen& screen) override;
    void OnChanged() override;
    void OnConfirmed() override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Enter(MLState step);
    void Meet();
    void SetIsOpen(bool isOpen);  // the screen takes the player's input
    void SendChoice();
    void MoveOn();

    void OnEvent(const RoomEvent& event);
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void TakeTeam(const Protocol::Table& data);
    void TakeGround(const Protocol::Table& data);
    void TakeReady(const Protocol::Table& data);
    void OnMLEvent(const MLEventData& news);
    void OnForfeit(bool isWon);
    void Leave(std::string_view message);

    void UpdateTimes(float seconds);
    void OnTimeOver();
    void ShowTimes();
    bool GetIsOpponentHere() const;

    OnlineTerms ReadGround() const;  // as the screen shows it
    SharedTeam  MakeTeam(bool isUser) const;

    static inline std::optional<AgreedMatch> s_Match;

    Handle<UITeamSelection>                m_Teams;
    Handle<UIMatchSettings>                m_Settings;
    Handle<SquadScreen>                    m_Squad;
    std::optional<UITeamSelection::Choice> m_Sent;    // the last choice of a team that the other one saw
    UITeamSelection::Choice                m_Rivals;  // his
    std::map<std::string, Countdown>       m_Times;   // by user
    std::vector<int>                       m_RivalsEleven;

    MLState m_Step            = MLState::kNone;
    bool    m_HasMet          = false;  // both are on this screen
    bool    m_IsTold          = false;  // the other one sees the own time run
    bool    m_IsMovingOn      = false;  // to the next screen
    bool    m_IsUserReady     = false;
    bool    m_IsOpponentReady = false;
    bool    m_HasLeft         = false;  // for the match, or for the menu
    float   m_ConfirmIn       = -1;     // seconds; below 0: the player still chooses
    float   m_MoveOnIn        = -1;     // below 0: somebody isn't ready
    float   m_WaitSeconds     = 0;      // for the other player
    float   m_AwaySeconds     = 0;      // without the own line
};
