#pragma once

#include "online/setup/MatchUpScreen.h"

#include <map>

struct SeatedPlayer;
class SeatCard;

// Finds the players for a match with partners, and then opens its set-up.
class TeamMatchUpView : public MatchUpScreen
{
    REFLECTED(TeamMatchUpView);

public:
    // The type of the match gives its length and the number of players.
    static void Open(IUIStateMachine& menu, const SearchTerms& terms);

protected:
    void OnShow() override;
    void OnUpdate() override;

    void             OnMet() override;
    void             OnEvent(const RoomEvent& event) override;
    void             OnPlayerLeft() override;
    void             Leave(std::string_view message) override;
    std::string_view DescribeSearch(RankBasedMatchmakingState step) const override;
    std::string_view DescribeEnd(bool isWanted) const override;

private:
    const SharedTeam* FindTeam(const SeatedPlayer& player) const;
    bool              GetHasAllTeams() const;
    void              ShowSeats();
    void              ShowTime();
    void              TakeOverRoom();
    void              LetOthersIn();
    void              SetUpMatch();

    std::vector<Handle<SeatCard>> m_Seats;  // the player's own first, then the partner's
    Handle<Text>                  m_TimerText;

    std::map<std::string, SharedTeam> m_Teams;                // of the others, by user
    std::size_t                       m_ShownPlayers   = 0;   // 0: the player isn't in a room yet
    float                             m_SecondsToSetUp = -1;  // below 0: not all teams are known yet
    float                             m_SecondsAlone   = 0;   // while friends are still missing
};

// Two partners against the computer
class CoopMatchUpRandomView : public TeamMatchUpView
{
    REFLECTED(CoopMatchUpRandomView);

protected:
    void Prepare() override;

private:
    Handle<Text> m_MeritsText;
};

// Two against two
class Mode2Pvs2PMatchUpView : public TeamMatchUpView
{
    REFLECTED(Mode2Pvs2PMatchUpView);
};
