#pragma once

#include <functional>
#include <string>

struct StoreBundle;

// Payments with real money, through the store of the device. On this system there is none, which is reported as an error.
class InappPurchaseManager
{
public:
    // The payment was successful if the error is empty. The answer comes exactly once, perhaps much later.
    using Answer  = std::function<void(const std::string& error)>;
    using Payment = std::function<void(const StoreBundle& bundle, int order, Answer answer)>;
    // Whether that order was paid, even if the game was closed before the answer.
    using Memory = std::function<bool(int order)>;

    // Used by every manager that is created in this run. Null: there is no payment service.
    static inline Payment devicePayment;
    static inline Memory  deviceMemory;

    void SetPayment(Payment payment) { m_Payment = std::move(payment); }

    bool GetCanPay() const { return m_Payment != nullptr; }

    // Only one payment can run at a time, so check this first.
    bool GetIsPaying() const { return m_IsPaying; }
    void Pay(const StoreBundle& bundle, int order, Answer answer);

    std::string GetLocalizePriceString(const std::string& productID) const;  // "$4.99"; empty if it isn't sold for real money

private:
    Payment m_Payment  = devicePayment;
    bool    m_IsPaying = false;
};
