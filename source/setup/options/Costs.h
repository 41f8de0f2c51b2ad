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

// A question's popup needs it to disappear. Payment dialogs, and what follows a purchase, wait for that.
inline constexpr float SecondsToClosePopup = 0.3f;

// The entry price of a match against the computer. None: it costs a video instead.
std::optional<ItemAttributes> GetEntryConditionForSingleMatch(const SingleMatchRewardData& table, GameDifficulty difficulty,
                                                              int overs);

// For a player who can't pay: a message with a way to the store, or an offer of the bundles there that hold enough of the missing
// currency.
void ShowShortage(const ItemAttributes& cost);
void OfferMissingCurrency(const ItemAttributes& cost);

// Shows a rewarded video. `onWatched` runs only if it was watched to its end, and `owner` still exists.
void WatchVideoThen(Component& owner, const std::string& placement, std::function<void()> onWatched);

// The same, for callers that send their own analytics event for the video.
void AskForVideo(Component& owner, const std::string& placement, std::function<void()> onWatched);
