#include "user/home/ModeEntry.h"

namespace
{
std::vector<ModeEntry::Plan>& GetRegisteredModes()
{
    static std::vector<ModeEntry::Plan> modes;
    return modes;
}
}

ModeEntry::ModeEntry(Plan plan)
{
    GetRegisteredModes().push_back(std::move(plan));
}

const std::vector<ModeEntry::Plan>& ModeEntry::GetAll()
{
    return GetRegisteredModes();
}

const ModeEntry::Plan* ModeEntry::Find(std::string_view card)
{
    const auto found = std::ranges::find(GetAll(), card, &Plan::card);
    return found == GetAll().end() ? nullptr : &*found;
}
