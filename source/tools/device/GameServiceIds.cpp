#include "tools/device/GameServiceIds.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Text.h"
#include "online/accounts/GPGSDefines.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(GameServiceIds)
{
    FIELD(m_Names);
    FIELD(m_IdText);
}

void GameServiceIds::OnStart()
{
    std::vector<std::string> names;
    std::size_t              registered = 0;
    for (const GPGSDefines::Row& row : GPGSDefines::GetAll())
    {
        names.push_back(row.name);
        registered += row.id.empty() ? 0 : 1;
    }
    SetWords(m_IdText, fmt::format("{} of {} are registered", registered, names.size()));
    m_Names.Get()->SetOptions(std::move(names));
    m_Names.Get()->onChanged.Add(*this, [this](int choice) {
        const auto& [name, id] = GPGSDefines::GetAll()[static_cast<std::size_t>(choice)];
        SetWords(m_IdText, fmt::format("{}: {}", name, id.empty() ? "not registered" : id));
    });
}
