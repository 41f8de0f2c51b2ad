#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/Wallet.h"
#include "economy/store/Goods.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Component;
struct SingleMatchRewardData;

// What a match against the computer costs to enter. None: it is paid with a video instead.
std::optional<ItemAttributes> GetEntryConditionForSingleMatch(const SingleMatchRewardData& table, GameDifficulty difficulty,
                                                              int overs);

// Two ways to tell the player of a shortage: a plain notice, and the store's bundles that would cover it.
void ShowShortage(const ItemAttributes& cost);
void OfferMissingCurrency(const ItemAttributes& cost);

// Shows a rewarded video. `onWatched` runs only if it was watched to its end, and `owner` still exists.
void WatchVideoThen(Component& owner, const std::string& placement, std::function<void()> onWatched);

// The same for a caller whose own event tells of the video.
void AskForVideo(Component& owner, const std::string& placement, std::function<void()> onWatched);
