#include "online/hub/Merits.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "online/backend/Backend.h"

namespace
{
struct MeritsAnswer
{
    int          lost       = 0;
    std::int64_t bannedTill = 0;
};
}

REFLECT(MeritsAnswer)
{
    FIELD(lost);
    FIELD(bannedTill);
}

void UpdateMerits(std::function<void()> onUpdated)
{
    Backend::Instance().Get("/merits", [onUpdated = std::move(onUpdated)](const BackendAnswer& answer) {
        const auto             merits = answer.Read<MeritsAnswer>();
        const RankedUserModel* model  = RankedDataUpdater::Instance().GetModel();
        if (!merits || !model)
            return;
        // Only bans for reports can end here. Others stay.
        const bool wasReported = model->reported && model->BannedTill != 0;
        const bool isBanned    = merits->bannedTill != 0;
        if (model->DeMerits != merits->lost || (isBanned && model->BannedTill != merits->bannedTill) ||
            (!isBanned && wasReported))
            RankedDataUpdater::Instance().Change([&](RankedUserModel& change) {
                change.DeMerits = merits->lost;
                if (!isBanned && !wasReported)
                    return;
                change.ban        = isBanned;
                change.reported   = isBanned;
                change.BannedTill = merits->bannedTill;
            });
        onUpdated();
    });
}
