#pragma once

#include "core/singletons/Manager.h"

#include <string>
#include <vector>

enum class RankedTeamType;

// A ground on which two players compete for coins and trophies.
struct TourData
{
    std::string name;
    int         stadiumIndex             = 0;
    int         wager                    = 0;  // coins that each player pays
    int         rewardMultiplier         = 0;  // after 2 overs, a win pays so many wagers
    int         fiveOverRewardMultiplier = 0;  // the same after 5 overs
    int         winReward                = 0;  // trophies
    int         lossReward               = 0;  // trophies that a loss costs
    int         winXP = 0, drawXP = 0, loseXP = 0;
    int         gachaId      = -1;  // the pack for a win; -1: none
    int         winsToUnlock = 0;   // on the tour before

    int GetPrize(int overs) const { return wager * (overs == 2 ? rewardMultiplier : fiveOverRewardMultiplier); }
};

// content/Data/Multiplayer/Tours.json
struct TourTable
{
    std::vector<TourData> tours;
    std::vector<TourData> friendsTours;  // the same grounds for matches among friends, which only bring experience
};

// The player's progress on a tour
struct TourSavedData
{
    std::string Name;
    int         MatchesWon         = 0;
    int         ReceivedRewards    = 0;
    int         LastMatchWonReward = 0;
    int         CollectedTrophies  = 0;
};

struct ToursSavedData
{
    std::vector<TourSavedData> ToursList;
};

// All tours, and the current one. Matches among friends don't count for a tour.
class ToursData : public Manager<ToursData>
{
    REFLECTED(ToursData);

public:
    bool isFriendsMode = false;
    int  overs         = 2;  // the player's last choice

    RankedTeamType team{};  // the team that plays

    void InitTours();  // reads the progress again, because another player may have signed in

    const std::vector<TourData>& GetTours() const { return isFriendsMode ? m_Table.friendsTours : m_Table.tours; }
    const TourData*              Find(int index, bool isFriendly) const;
    const TourSavedData&         GetSaved(int index) const { return m_Saved.ToursList[FindSaved(index)]; }
    int                          GetTourIndexBySTadiumID(int stadium) const;  // 0 if no tour is played there

    // Use the regular tour, also for a match among friends.
    bool GetIsLocked(int index) const { return GetWinsMissing(index) > 0; }
    int  GetWinsMissing(int index) const;  // how many wins on the tour before are missing to unlock it
    int  GetPrice(int index) const;        // more than anybody has if there is no such tour

    void            StartTour(int index);
    void            EndTour() { m_ActiveTour = -1; }
    int             GetActiveTour() const { return m_ActiveTour; }
    const TourData* GetActive() const { return Find(m_ActiveTour, isFriendsMode); }

    // A match takes trophies from a tour when it begins. After a win the tour gets more than that back.
    void LooseTour(int index);
    void WinTour(int index);

protected:
    void OnCreate() override;

private:
    std::size_t FindSaved(int index) const;
    void        SaveTours() const;

    TourTable      m_Table;
    ToursSavedData m_Saved;
    int            m_ActiveTour = -1;
};
