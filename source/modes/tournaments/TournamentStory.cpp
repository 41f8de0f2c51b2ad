/*
 * Collects the plans that story constants hand over in their constructors, and finds the first one
 * that names a given tournament type.
 */
#include "modes/tournaments/TournamentStory.h"

namespace
{
std::vector<TournamentStory::Plan>& GetStories()
{
    // Created on first use: stories are constants in other .cpp files, and the order in which
    // files initialise theirs isn't fixed.
    static std::vector<TournamentStory::Plan> stories;
    return stories;
}
}

TournamentStory::TournamentStory(Plan plan)
{
    GetStories().push_back(std::move(plan));
}

const TournamentStory::Plan* TournamentStory::Find(TournamentType type)
{
    const auto found =
        std::ranges::find_if(GetStories(), [type](const Plan& plan) { return std::ranges::count(plan.types, type) > 0; });
    return found == GetStories().end() ? nullptr : &*found;
}
