#pragma once

#include "core/singletons/Manager.h"

#include <string>
#include <vector>

enum class RankedTeamType;

// One ground on which two players meet for coins and trophies.
struct TourData
{
    std::string name;
    int         stadiumIndex             = 0;
    int         wager                    = 0;  // coins, from each
    int         rewardMultiplier         = 0;  // a win pays so many wagers after 2 overs
    int         fiveOverRewardMultiplier = 0;  // and after 5
    int         winReward                = 0;  // trophies
    int         lossReward               = 0;  // that a loss takes
    int         winXP = 0, drawXP = 0, loseXP = 0;
    int         gachaId      = -1;  // the pack for a win; -1: none
    int         winsToUnlock = 0;   // on the ground before it

    int GetPrize(int overs) const { return wager * (overs == 2 ? rewardMultiplier : fiveOverRewardMultiplier); }
};

// content/Data/Multiplayer/Tours.json
struct TourTable
{
    std::vector<TourData> tours;
    std::vector<TourData> friendsTours;  // the same grounds for challenges among friends, which only bring experience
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

// The tours, and the one that is being played. A friends' challenge counts for no tour.
class ToursData : public Manager<ToursData>
{
    REFLECTED(ToursData);

public:
    bool isFriendsMode = false;
    int  overs         = 2;  // chosen last

    RankedTeamType team{};  // that plays

    void InitTours();  // reads the progress, which may be another player's by now

    const std::vector<TourData>& GetTours() const { return isFriendsMode ? m_Table.friendsTours : m_Table.tours; }
    const TourData*              Find(int index, bool isFriendly) const;
    const TourSavedData&         GetSaved(int index) const { return m_Saved.ToursList[FindSaved(index)]; }
    int                          GetTourIndexBySTadiumID(int stadium) const;  // 0 if no tour is played there

    // Both look at the regular tour, also for a challenge among friends.
    bool GetIsLocked(int index) const { return GetWinsMissing(index) > 0; }
    int  GetWinsMissing(int index) const;  // on the tour before, to open this one
    int  GetPrice(int index) const;        // more than anybody has for a tour that there isn't

    void            StartTour(int index);
    void            EndTour() { m_ActiveTour = -1; }
    int             GetActiveTour() const { return m_ActiveTour; }
    const TourData* GetActive() const { return Find(m_ActiveTour, isFriendsMode); }

    // The trophies that were collected on a tour go down when a match begins there, and more than back after a win.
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
