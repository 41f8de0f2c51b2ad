#include "online/cloud/EnergySync.h"

#include "core/util/Dates.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "online/backend/Backend.h"
#include "user/profile/ChallengeEnergy.h"

namespace
{
constexpr int NotEnough = 409;  // the server's status if another device has spent the energy

struct EnergyReply
{
    std::int64_t fullAt         = -1;
    std::int64_t unlimitedUntil = 0;
    std::int64_t now            = 0;

    // The server's clock may differ from this device's, by which the energy refills here.
    Protocol::Energy ToEnergyOnThisClock() const
    {
        const std::int64_t ahead = Utility::GetTimestampNow() - now;
        return { fullAt + ahead, unlimitedUntil + ahead };
    }
};

struct EnergyChange
{
    std::string request;
    int         amount = 0;
};

struct EnergySubscription
{
    std::string request;
    int         days = 0;
};
}

REFLECT(EnergyReply)
{
    FIELD(fullAt);
    FIELD(unlimitedUntil);
    FIELD(now);
}
REFLECT(EnergyChange)
{
    FIELD(request);
    FIELD(amount);
}
REFLECT(EnergySubscription)
{
    FIELD(request);
    FIELD(days);
}
REFLECT(EnergySync)
{}

void EnergySync::OnCreate()
{
    ChallengeEnergy::onChanged.Add(this, &EnergySync::Synchronise);
}

void EnergySync::Synchronise()
{
    if (std::exchange(m_IsAsking, true))
        return;
    ChallengeEnergy::Instance().MeetPlayer();
    const ChallengeEnergy::Report report  = ChallengeEnergy::Instance().BeginReport();
    const auto                    take    = WhileAlive(*this, [this](const BackendAnswer& answer) {
        const auto energy = answer.Read<EnergyReply>();
        if (energy && energy->fullAt >= 0)
            ChallengeEnergy::Instance().TakeFromServer(energy->ToEnergyOnThisClock());
        else if (answer.status == NotEnough)
            ChallengeEnergy::Instance().TakeFromServer(std::nullopt);
        m_IsAsking = false;
        // If the server doesn't answer, this is sent with the next change or at the next start.
        const ChallengeEnergy::State& left = ChallengeEnergy::Instance().GetState();
        if ((energy && (left.unreportedChange != 0 || left.unreportedDays != 0)) || answer.status == NotEnough)
            Synchronise();
    });
    Backend&                      backend = Backend::Instance();
    if (report.days > 0)
        backend.Post("/energy/subscribe", EnergySubscription{ report.request, report.days }, take);
    else if (report.change != 0)
        backend.Post("/energy/change", EnergyChange{ report.request, report.change }, take);
    else
        backend.Get("/energy", take);
}
