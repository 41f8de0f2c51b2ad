#pragma once

#include "economy/store/StoreBundle.h"

#include <optional>

enum class SpinType;

struct DiscountData
{
    int   uid                = 0;
    int   discountPercentage = 0;
    float probability        = 0;  // a weight
};

struct DiscountWheelData
{
    std::vector<StoreBundle>  items;
    std::vector<DiscountData> discounts;
};

// Draws an item with a discount, which the player may buy once. Each day the first spin is free, the second costs a video, and
// all others a token. The result is saved before it is shown, so closing the game doesn't give a better one.
class DiscountWheel
{
public:
    DiscountWheel();

    const std::vector<StoreBundle>& GetItems() const { return m_Data.items; }
    static SpinType                 GetNextSpin();

    // The index of the drawn item. None if the spin costs a token that the player doesn't have. If it costs a video, the player
    // must have watched that.
    std::optional<std::size_t> Spin();

    std::optional<StoreBundle>  GetOffer() const;  // with its discount
    std::vector<ItemAttributes> BuyOffer();        // empty if the player can't pay

private:
    void Report(std::string_view event, const std::string& action) const;

    DiscountWheelData m_Data;
};
