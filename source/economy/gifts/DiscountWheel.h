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

// Draws an item and a discount, which the player may take once. Each day the first spin is free, the second costs a video, and every
// other one a token. The offer is saved before it is shown, so closing the game draws no better one.
class DiscountWheel
{
public:
    DiscountWheel();

    const std::vector<StoreBundle>& GetItems() const { return m_Data.items; }
    static SpinType                 GetNextSpin();

    // The place of the item that was drawn. None if a token is due and he has none. A video that is due has been watched.
    std::optional<std::size_t> Spin();

    std::optional<StoreBundle>  GetOffer() const;  // with its discount
    std::vector<ItemAttributes> BuyOffer();        // nothing if he can't pay

private:
    void Report(std::string_view event, const std::string& action) const;

    DiscountWheelData m_Data;
};
