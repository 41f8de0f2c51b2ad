#include "data/tables/Countries.h"

#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"

REFLECT(Country)
{
    FIELD(nationality);
    FIELD(team);
    FIELD(homeGround);
}

REFLECT(Countries)
{}

Countries::Countries()
{
    // The log names a missing table. Players are then shown without their country's crest.
    [[maybe_unused]] const bool isLoaded = LoadTable("Data/Countries", m_Rows);
}

int Countries::GetTeam(Defines::Nationality country) const
{
    const auto found = std::ranges::find(m_Rows, country, &Country::nationality);
    return found != m_Rows.end() ? found->team : -1;
}

const Country* Countries::FindHome(int team) const
{
    const auto found = std::ranges::find(m_Rows, team, &Country::team);
    return found != m_Rows.end() ? &*found : nullptr;
}
