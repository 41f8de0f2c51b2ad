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

// Leads the players of an online match through the set-up screens. All players are always on the same screen. The first player
// of each side chooses its team and eleven, the first player of all chooses the ground; against the computer he also chooses
// its team and the length of the match. Partners watch. If a player doesn't choose in time, the present selection and his last
// eleven are used.
class OnlineSetup : public Component, public SharedSetup
{
    REFLECTED(OnlineSetup);

public:
    using Teams = std::vector<SharedTeam>;

    // `own` and `opponents` are the teams of the players' cards, in the order of their seats. If a game is killed and returns,
    // the set-up starts again for all.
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
    void SetIsOpen(bool isOpen);  // unlocks the controls for the player
    void MoveOn();

    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void OnMLEvent(const MLEventData& news);
    void OnForfeit(bool isWon);
    void Leave(std::string_view message);

    void             UpdateTimes(float seconds);
    void             OnTimeOver();
    void             ShowTimes();
    Countdown::Limit GetTimeLimit() const;

    bool GetDecides(const SeatedPlayer& player) const;  // whether this player makes the choice on the current screen
    bool GetIsHere(const RemotePlayer& remote) const;   // whether that player is on the same screen
    bool GetIsOwnDone() const;
    bool GetAreAllDone() const;

    // What the players choose (OnlineSetup.Choices.cpp)
    void        SendTeam(bool isUser);
    void        SendChoice();
    void        OnEvent(const RoomEvent& event);
    void        TakeTeam(const SeatedPlayer& sender, const Protocol::Table& data);
    void        TakeTeams(const SeatedPlayer& sender, const Protocol::Table& data);
    void        TakeGround(const SeatedPlayer& sender, const Protocol::Table& data);
    void        TakeEleven(const SeatedPlayer& sender, const Protocol::Table& data);
    OnlineTerms ReadGround() const;  // from the values on the screen
    SharedTeam  MakeTeam(bool isUser) const;

    template <class T>
    using BySide = std::array<T, 2>;  // index 0 is the other side

    static inline std::optional<AgreedMatch> s_Match;
    static inline BySide<Teams>              s_Teams;  // of cards

    Handle<UITeamSelection>                        m_Teams;
    Handle<UIMatchSettings>                        m_Settings;
    Handle<SquadScreen>                            m_Squad;
    BySide<std::optional<UITeamSelection::Choice>> m_Sent;     // the teams that were last sent to the others
    BySide<UITeamSelection::Choice>                m_Choices;  // of both sides
    BySide<std::vector<int>>                       m_Elevens;  // of both sides; empty: the usual eleven
    std::map<std::string, Countdown>               m_Times;    // by user
    std::vector<std::string>                       m_Cards;    // the players in the order of their cards
    std::set<std::string>                          m_Done;     // users who have finished on this screen

    MLState m_Step          = MLState::kNone;
    int     m_Round         = 0;      // how often the set-up has started again; below 0: a restarted game doesn't know it yet
    bool    m_IsTurningBack = false;  // returning to the first screen
    bool    m_HasMet        = false;  // all players are on this screen
    bool    m_IsTold        = false;  // the others were told that this player's time runs
    bool    m_IsMovingOn    = false;  // about to open the next screen
    bool    m_HasLeft       = false;  // for the match, or for the menu
    float   m_ConfirmIn     = -1;     // seconds; below 0: the player still chooses
    float   m_MoveOnIn      = -1;     // below 0: not all players are ready
    float   m_WaitSeconds   = 0;      // waiting for the others
    float   m_AwaySeconds   = 0;      // without a connection
};
