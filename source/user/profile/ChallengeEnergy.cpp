#include "user/profile/ChallengeEnergy.h"

#include "core/defines/Constants.h"
#include "core/util/Dates.h"
#include "data/saves/FileOperations.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/Log.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "user/profile/Accounts.h"

// The server uses the protocol's numbers, which must be the same as the game's.
static_assert(Protocol::Energy::Most == Defines::kMaxChallengeEnergy);
static_assert(Protocol::Energy::SecondsEach == Defines::kEnergyRechargeTimer_Mins * 60);

REFLECT(ChallengeEnergy::Report)
{
    FIELD(request);
    FIELD(change);
    FIELD(days);
}
REFLECT(ChallengeEnergy::State)
{
    FIELD(fullAt);
    FIELD(unlimitedUntil);
    FIELD(unlimitedSeconds);
    FIELD(savedAt);
    FIELD(unreportedChange);
    FIELD(unreportedDays);
    FIELD(report);
    FIELD(spender);
    FIELD(daysOfOthers);
    FIELD(reportsOfOthers);
}
REFLECT(ChallengeEnergy)
{}

namespace
{
// Not a save document: the cloud would copy unreported changes to another device, which would report them again.
constexpr const char* EnergyFile = "ChallengeEnergy";

// If the clock was set back, the time of the refill goes back with it: otherwise a player would lose an energy with every hour.
// The days that he has bought stay whole: perhaps the clock was only wrong when the game started.
Protocol::Energy ToEnergy(const ChallengeEnergy::State& state)
{
    const std::int64_t now     = Utility::GetTimestampNow();
    const std::int64_t setBack = std::max<std::int64_t>(state.savedAt - now, 0);
    return { state.fullAt - setBack, std::min(state.unlimitedUntil, now + state.unlimitedSeconds) };
}
}

void ChallengeEnergy::OnCreate()
{
    m_State = Utils::FileOperations::ReadObjectFromBinary<State>(EnergyFile).value_or(State());
    if (m_State.unlimitedSeconds == 0)  // earlier versions didn't save it
        m_State.unlimitedSeconds = std::max<std::int64_t>(m_State.unlimitedUntil - m_State.savedAt, 0);

    // Earlier versions didn't notice a clock that was ahead. The player never waits longer than for a complete refill.
    const std::int64_t latest = Utility::GetTimestampNow() + Protocol::Energy::Most * Protocol::Energy::SecondsEach;
    Protocol::Energy   energy = ToEnergy(m_State);
    energy.fullAt             = std::min(energy.fullAt, latest);
    Keep(energy);
}

int ChallengeEnergy::GetCount() const
{
    return ToEnergy(m_State).GetCount(Utility::GetTimestampNow());
}

bool ChallengeEnergy::GetIsUnlimited() const
{
    return ToEnergy(m_State).GetIsUnlimited(Utility::GetTimestampNow());
}

std::int64_t ChallengeEnergy::GetSecondsToNext() const
{
    return std::max<std::int64_t>(ToEnergy(m_State).fullAt - Utility::GetTimestampNow(), 0) % Protocol::Energy::SecondsEach;
}

std::int64_t ChallengeEnergy::GetUnlimitedSeconds() const
{
    return std::max<std::int64_t>(ToEnergy(m_State).unlimitedUntil - Utility::GetTimestampNow(), 0);
}

bool ChallengeEnergy::Change(int amount)
{
    const Protocol::Energy before = ToEnergy(m_State);
    Protocol::Energy       energy = before;
    if (!energy.Change(amount, Utility::GetTimestampNow()))
        return false;
    // Documents are written in the background, the energy's file at once: what is paid for must be there first.
    if (amount < 0)
        GamePrefsManager::Instance().WaitUntilSaved();
    // While the energy is unlimited, nothing is spent.
    if (energy.fullAt != before.fullAt)
    {
        MeetPlayer();
        m_State.unreportedChange =
            std::clamp(m_State.unreportedChange + amount, -Protocol::Energy::Most, Protocol::Energy::Most);
    }
    Store(energy);
    return true;
}

void ChallengeEnergy::Subscribe(int days)
{
    Protocol::Energy energy = ToEnergy(m_State);
    energy.Subscribe(days, Utility::GetTimestampNow());
    MeetPlayer();
    m_State.unreportedDays += days;
    Store(energy);
}

void ChallengeEnergy::MeetPlayer()
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user || m_State.spender == user->id)
        return;
    // When a guest first reaches a server, he gets a new id.
    const std::string guest = user->GetIsGuest() ? Machine::Get().GetInfo().id : user->id;
    if (!m_State.spender.empty() && m_State.spender != guest)
    {
        if (const Report report = std::exchange(m_State.report, {}); report.days > 0)
            m_State.reportsOfOthers[m_State.spender] = report;
        m_State.unreportedChange = 0;
        if (const int days = std::exchange(m_State.unreportedDays, 0); days > 0)
            m_State.daysOfOthers[m_State.spender] += days;
    }
    m_State.spender = user->id;
    for (const std::string& account : { user->id, guest })
    {
        if (const auto own = m_State.daysOfOthers.extract(account))
            m_State.unreportedDays += own.mapped();
        if (const auto own = m_State.reportsOfOthers.extract(account))
            m_State.report = own.mapped();
    }
    Save();
}

void ChallengeEnergy::Forget()
{
    m_State = { .daysOfOthers = std::move(m_State.daysOfOthers), .reportsOfOthers = std::move(m_State.reportsOfOthers) };
    Save();
}

// The server's energy refills, too: it mustn't be charged later for what has come back here meanwhile.
void ChallengeEnergy::DropRefilled()
{
    const int missing  = Protocol::Energy::Most - GetCount();
    const int refilled = -m_State.unreportedChange - missing;
    if (refilled <= 0)
        return;
    if (m_State.report.change < 0 && -m_State.report.change <= refilled)
        m_State.unreportedChange -= std::exchange(m_State.report, {}).change;
    if (m_State.report.request.empty())
        m_State.unreportedChange = std::max(m_State.unreportedChange, -missing);
}

ChallengeEnergy::Report ChallengeEnergy::BeginReport()
{
    DropRefilled();
    const int days = m_State.unreportedDays, change = days == 0 ? m_State.unreportedChange : 0;
    if (m_State.report.request.empty() && (days > 0 || change != 0))
    {
        m_State.report = { std::to_string(Clock::Get().GetUtcTicks()), change, days };
        Save();
    }
    return m_State.report;
}

void ChallengeEnergy::TakeFromServer(const std::optional<Protocol::Energy>& energy)
{
    const Report report = std::exchange(m_State.report, {});
    m_State.unreportedChange -= report.change;
    m_State.unreportedDays -= report.days;
    if (energy && m_State.unreportedChange == 0 && m_State.unreportedDays == 0)
        Store(*energy);
    else
        Save();
}

void ChallengeEnergy::Save() const
{
    if (!Utils::FileOperations::SaveObjectToBinary(EnergyFile, m_State))
        Log::Warning("The next start may count the challenge energy wrongly.");
}

void ChallengeEnergy::Keep(const Protocol::Energy& energy)
{
    const std::int64_t now = Utility::GetTimestampNow();
    if (energy.unlimitedUntil != m_State.unlimitedUntil)
        m_State.unlimitedSeconds = std::max<std::int64_t>(energy.unlimitedUntil - now, 0);
    m_State.fullAt         = energy.fullAt;
    m_State.unlimitedUntil = energy.unlimitedUntil;
    m_State.savedAt        = now;
    Save();
}

void ChallengeEnergy::Store(const Protocol::Energy& energy)
{
    Keep(energy);
    onChanged.Call();
}
