#pragma once

#include "core/defines/RankedTypes.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <cstdint>
#include <string>
#include <vector>

class Random;
struct RankedUserModel;
enum class PurchaseStatus;

// The kind of a multiplayer purchase, or of a sector on the wheel
enum class RankedIAPItemType { Players, Player, Jersey, BatSticker, Logo, MP, MC, SpinWheelPack };

// A sector of the wheel
struct RewardsData
{
    int                UID         = 0;  // clockwise from the top
    RankedIAPItemType  IAPItemType = RankedIAPItemType::MC;
    RankedCardType     ItemID      = RankedCardType::None;  // of a card
    int                ItemValue   = 0;
    std::string        ItemName;
    std::vector<float> probabilities;  // weights, one for each tier of odds
};

struct SpinTheWheelCloudConfig
{
    bool                     IsInGamePurchaseEnabled = true;
    int                      InGameCurrencyType      = 0;  // 0: a single spin costs MP; 1: a video
    int                      ProbabilityCount        = 1;
    std::vector<RewardsData> SpinTheWheelRewardsConfigs;
};

// A number of spins that can be bought
struct SpinWheelLotCurrency
{
    int                     ItemId       = 0;
    MultiplayerCurrencyType CurrencyType = MultiplayerCurrencyType::None;
    int                     Value        = 0;
    std::string             IapName;
    int                     ConsumptionValue = 1;
};

// The rules of the wheel. The rewards are drawn, given and saved at once, before the wheel begins to turn, so a kill loses
// nothing.
namespace RankedWheel
{
constexpr int Sectors = 8;

enum class Purchase { MP, PackOf10, PackOf50, Video };  // rows of Data/SpinWheelLotCurrency

SpinTheWheelCloudConfig     GetConfig();  // the server's, or the game's own table; in the order of the sectors
const SpinWheelLotCurrency& GetLot(Purchase purchase);

// At most one Pro player for each call. Without `tier`, every ten spins use the next tier of odds, as in a pack of 50.
std::vector<RewardsData> GenerateRewardItems(const SpinTheWheelCloudConfig& config, int spins, std::optional<int> tier,
                                             Random& random);

struct Result
{
    PurchaseStatus           status;
    std::vector<RewardsData> rewards;  // in the order in which they were drawn
    RankedCards              cards;
};
// One spin for MP or a video, once a day.
Result       SpinOnce(Purchase purchase, std::int64_t now, Random& random);
std::int64_t GetSecondsToSpin(const RankedUserModel& team, std::int64_t now);  // until the next single spin; 0: available now
// Uses all spins that the team has. They are added when a pack is paid, so their number tells which odds they have.
Result       SpinHeld(Random& random);
}
