#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/match/AgreedMatch.h"
#include "online/match/turns/Countdown.h"
#include "online/wire/MLEventCodes.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/UITeamSelection.h"

#include <array>
#include <map>
#include <set>

struct MLEventData;
struct MLUserData;
struct RemotePlayer;
struct RoomEvent;
struct SeatedPlayer;

// Takes the players who have found each other through the set-up screens, and into their match. All are always on the same screen. The
// first player of each side chooses its team and eleven, the first of all the ground; against the computer he also chooses its team, and
// the length of the match. Partners watch. Who doesn't choose in time plays with what he sees there, and with his last eleven.
class OnlineSetup : public Component, public SharedSetup
{
    REFLECTED(OnlineSetup);

public:
    using Teams = std::vector<SharedTeam>;

    // Each side may field its players' own cards, which come in the order of their seats. If a game is killed and comes back, all begin
    // anew.
    static void               Begin(const AgreedMatch& match, const Teams& own, const Teams& opponents);
    [[nodiscard]] static bool Resume(const MLUserData& saved);  // false: it is damaged
    static bool               GetIsDue() { return s_Match.has_value(); }

    SetUpFeatures              GetFeatures() const override;
    std::string                GetPlayerName(bool isUser) const override;
    std::optional<StadiumTags> GetFixedGround() const override;
    std::vector<int>           GetLastEleven(int team) const override;
    std::vector<int>           GetCardTeams(bool isUser) const override;
    bool                       GetHasOnlyCardTeams() const override;
    bool                       GetChoosesTeam(bool isUser) const override;
    bool                       GetChoosesLength() const override;
    std::string                GetGroundChooser() const override;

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
    void BeginAnew(int round);
    void Meet();
    void SetIsOpen(bool isOpen);  // the screen takes the player's input
    void SendTeam(bool isUser);
    void SendChoice();
    void MoveOn();

    void OnEvent(const RoomEvent& event);
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void TakeTeam(const SeatedPlayer& sender, const Protocol::Table& data);
    void TakeTeams(const SeatedPlayer& sender, const Protocol::Table& data);
    void TakeGround(const SeatedPlayer& sender, const Protocol::Table& data);
    void TakeEleven(const SeatedPlayer& sender, const Protocol::Table& data);
    void OnMLEvent(const MLEventData& news);
    void OnForfeit(bool isWon);
    void Leave(std::string_view message);

    void             UpdateTimes(float seconds);
    void             OnTimeOver();
    void             ShowTimes();
    Countdown::Limit GetTimeLimit() const;

    bool GetDecides(const SeatedPlayer& player) const;  // at this step
    bool GetIsHere(const RemotePlayer& remote) const;   // on this screen
    bool GetIsOwnDone() const;
    bool GetAreAllDone() const;

    OnlineTerms ReadGround() const;  // as the screen shows it
    SharedTeam  MakeTeam(bool isUser) const;

    template <class T>
    using BySide = std::array<T, 2>;  // the other one's first

    static inline std::optional<AgreedMatch> s_Match;
    static inline BySide<Teams>              s_Teams;  // of cards

    Handle<UITeamSelection>                        m_Teams;
    Handle<UIMatchSettings>                        m_Settings;
    Handle<SquadScreen>                            m_Squad;
    BySide<std::optional<UITeamSelection::Choice>> m_Sent;     // the last choices of teams that the others saw
    BySide<UITeamSelection::Choice>                m_Choices;  // theirs
    BySide<std::vector<int>>                       m_Elevens;  // empty: the usual one
    std::map<std::string, Countdown>               m_Times;    // by user
    std::vector<std::string>                       m_Cards;    // the players in the order of their cards
    std::set<std::string>                          m_Done;     // who has chosen

    MLState m_Step          = MLState::kNone;
    int     m_Round         = 0;      // how often they have begun anew; below 0: a returned game doesn't know it yet
    bool    m_IsTurningBack = false;  // to the first screen
    bool    m_HasMet        = false;  // all are on this screen
    bool    m_IsTold        = false;  // the others see the own time run
    bool    m_IsMovingOn    = false;  // to the next screen
    bool    m_HasLeft       = false;  // for the match, or for the menu
    float   m_ConfirmIn     = -1;     // seconds; below 0: the player still chooses
    float   m_MoveOnIn      = -1;     // below 0: somebody isn't ready
    float   m_WaitSeconds   = 0;      // for the others
    float   m_AwaySeconds   = 0;      // without the own line
};
