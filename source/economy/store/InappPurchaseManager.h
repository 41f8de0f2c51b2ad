#pragma once

#include <functional>
#include <string>

struct StoreBundle;

// Payments with real money, through whatever store the device has. This computer has none, and says so.
class InappPurchaseManager
{
public:
    // Without an error text it was paid. The answer may come at any later time, once.
    using Answer  = std::function<void(const std::string& error)>;
    using Payment = std::function<void(const StoreBundle& bundle, int order, Answer answer)>;
    // Whether that order was paid, also if the game ended before it heard of it.
    using Memory = std::function<bool(int order)>;

    // Every manager of this run starts with them. None: there is no payment service.
    static inline Payment devicePayment;
    static inline Memory  deviceMemory;

    void SetPayment(Payment payment) { m_Payment = std::move(payment); }

    bool GetCanPay() const { return m_Payment != nullptr; }

    // One payment at a time: the caller asks first.
    bool GetIsPaying() const { return m_IsPaying; }
    void Pay(const StoreBundle& bundle, int order, Answer answer);

    std::string GetLocalizePriceString(const std::string& productID) const;  // "$4.99"; empty for what isn't sold for money

private:
    Payment m_Payment  = devicePayment;
    bool    m_IsPaying = false;
};
