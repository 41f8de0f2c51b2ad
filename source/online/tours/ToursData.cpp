/*
 * Holds the table of tours and the player's progress on them, and answers what is locked, what it
 * costs and which tour is active. Progress is tied to a tour by its name, and InitTours gives each
 * regular tour an entry, which the lookups in FindSaved depend on. LooseTour and WinTour change
 * the progress and save it at once.
 */
#include "online/tours/ToursData.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"

#include <limits>

REFLECT(TourData)
{
    FIELD(name);
    FIELD(stadiumIndex);
    FIELD(wager);
    FIELD(rewardMultiplier);
    FIELD(fiveOverRewardMultiplier);
    FIELD(winReward);
    FIELD(lossReward);
    FIELD(winXP);
    FIELD(drawXP);
    FIELD(loseXP);
    FIELD(gachaId);
    FIELD(winsToUnlock);
}
REFLECT(TourTable)
{
    FIELD(tours);
    FIELD(friendsTours);
}
REFLECT(TourSavedData)
{
    FIELD(Name);
    FIELD(MatchesWon);
    FIELD(ReceivedRewards);
    FIELD(LastMatchWonReward);
    FIELD(CollectedTrophies);
}
REFLECT(ToursSavedData)
{
    FIELD(ToursList);
}
REFLECT(ToursData)
{}

namespace
{
const DocumentOptions ToursDocument{ .customName = "ToursSaveData" };
}

void ToursData::OnCreate()
{
    // The table has to be loaded first, because InitTours walks through its tours.
    [[maybe_unused]] const bool isLoaded = LoadTable("Data/Multiplayer/Tours", m_Table);  // a failure is logged
    InitTours();
}

void ToursData::InitTours()
{
    m_Saved = GamePrefsManager::Instance().Load<ToursSavedData>(ToursDocument).value_or(ToursSavedData());
    // Adds an empty entry for a tour that the save doesn't know yet, such as a new one. Existing
    // entries stay as they are, and nothing is written until a match changes the progress.
    for (const TourData& tour : m_Table.tours)
        if (std::ranges::count(m_Saved.ToursList, tour.name, &TourSavedData::Name) == 0)
            m_Saved.ToursList.push_back({ .Name = tour.name });
}

const TourData* ToursData::Find(int index, bool isFriendly) const
{
    const std::vector<TourData>& tours = isFriendly ? m_Table.friendsTours : m_Table.tours;
    return index >= 0 && index < std::ssize(tours) ? &tours[static_cast<std::size_t>(index)] : nullptr;
}

std::size_t ToursData::FindSaved(int index) const
{
    // The index must belong to a regular tour, because the result of Find is used unchecked.
    // Searching by name lets the save have another order than the table.
    const auto found = std::ranges::find(m_Saved.ToursList, Find(index, false)->name, &TourSavedData::Name);
    return static_cast<std::size_t>(found - m_Saved.ToursList.begin());
}

int ToursData::GetTourIndexBySTadiumID(int stadium) const
{
    const auto found = std::ranges::find(m_Table.tours, stadium, &TourData::stadiumIndex);
    return found == m_Table.tours.end() ? 0 : static_cast<int>(found - m_Table.tours.begin());
}

int ToursData::GetWinsMissing(int index) const
{
    const TourData* tour = Find(index, false);
    // The first tour has none before it and is always open. If 5 wins are needed and 3 are there,
    // 2 are missing; further wins don't go below 0.
    return tour && index > 0 ? std::max(tour->winsToUnlock - GetSaved(index - 1).MatchesWon, 0) : 0;
}

int ToursData::GetPrice(int index) const
{
    const TourData* tour = Find(index, false);
    return tour ? tour->wager : std::numeric_limits<int>::max();
}

void ToursData::StartTour(int index)
{
    if (Find(index, false))
        m_ActiveTour = index;
}

void ToursData::LooseTour(int index)
{
    if (const TourData* tour = Find(index, false))
    {
        int& collected = m_Saved.ToursList[FindSaved(index)].CollectedTrophies;
        // The trophies of a tour stop at 0: with 3 collected and a loss of 5, none are left.
        collected      = std::max(collected - tour->lossReward, 0);
        SaveTours();
    }
}

void ToursData::WinTour(int index)
{
    if (const TourData* tour = Find(index, false))
    {
        TourSavedData& saved = m_Saved.ToursList[FindSaved(index)];
        ++saved.MatchesWon;
        // Also gives back what LooseTour took at the start. With 20 collected, a loss of 5 and a
        // reward of 8, it goes from 20 to 15 and then to 28.
        saved.CollectedTrophies += tour->winReward + tour->lossReward;
        SaveTours();
    }
}

void ToursData::SaveTours() const
{
    GamePrefsManager::Instance().Save(m_Saved, ToursDocument);
}
