#include "modes/legend/LegendButtons.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"
#include "economy/store/Goods.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Type.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/widgets/UIGenericButton.h"

#include <fmt/format.h>

void PaintUnlockButton(UIGenericButton& button, const ItemAttributes& condition, int videosWatched, int videosNeeded)
{
    if (condition.type == ItemType::Ads)
        return button.SetAdButton(videosNeeded == 1 ? "" : fmt::format("{} / {}", videosWatched, videosNeeded), "",
                                  ButtonType::YELLOW);
    button.SetUnlockButton(GetCurrencyOf(condition), condition.value);
}

void PayForUnlock(Component& owner, const ItemAttributes& condition, UnlockWays ways, std::function<void()> refresh)
{
    if (condition.type == ItemType::Wallet)
    {
        if (ways.forMoney())
            refresh();
        return;
    }
    const auto watched = [forVideo = std::move(ways.forVideo), refresh = std::move(refresh)](const RewardedVideoPlacement&) {
        forVideo();
        refresh();
    };
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Unlockmatch_Legendary), WhileAlive(owner, watched),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}
