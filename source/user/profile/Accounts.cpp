#include "user/profile/Accounts.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT(GuestAccount)
{
    FIELD(id);
    FIELD(name);
    FIELD(isSignedIn);
}

REFLECT(Accounts)
{}

void Accounts::OnCreate()
{
    m_Guest = GamePrefsManager::Instance().Load<GuestAccount>();
}

const GuestAccount* Accounts::GetUser() const
{
    return m_Guest && m_Guest->isSignedIn ? &*m_Guest : nullptr;
}

void Accounts::SignInAsGuest()
{
    if (!m_Guest)
        m_Guest = GuestAccount{ .id   = Machine::Get().GetInfo().id,
                                .name = fmt::format("Guest {}", Random::Other().Int(1000, 10'000)) };
    m_Guest->isSignedIn = true;
    Save();
}

void Accounts::SignOut()
{
    if (!m_Guest)
        return;
    m_Guest->isSignedIn = false;
    Save();
}

void Accounts::Save() const
{
    if (!GamePrefsManager::Instance().Save(*m_Guest))
        Log::Warning("The guest's account is not kept: the next start may give him another name.");
}
