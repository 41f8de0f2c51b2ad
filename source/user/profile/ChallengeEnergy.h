#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "protocol/Energy.h"

#include <map>
#include <optional>
#include <string>

// The energy that is needed to start a challenge. It is kept on this device, so challenges work without a server; if there is
// one, it is told of every change, and informs the player's other devices. The energy in the wallet is an unlimited reserve,
// from which the player refills one by one (UIBuyEnergyView).
class ChallengeEnergy : public Manager<ChallengeEnergy>
{
    REFLECTED(ChallengeEnergy);

public:
    // A change on its way to the server. It is sent until there is an answer, and the server counts it once.
    struct Report
    {
        std::string request;  // its name; empty: none is on its way
        int         change = 0;
        int         days   = 0;
    };

    struct State
    {
        std::int64_t fullAt           = 0;  // Unix seconds, as in Protocol::Energy
        std::int64_t unlimitedUntil   = 0;
        std::int64_t unlimitedSeconds = 0;  // that were left when this date was set
        std::int64_t savedAt          = 0;  // by the device's clock, which may be set back later
        int          unreportedChange = 0;  // changes that the server doesn't know yet
        int          unreportedDays   = 0;
        Report       report;
        std::string  spender;  // the account with the unreported changes

        // By account: bought, but not reported before another player signed in, or reported without an answer
        std::map<std::string, int>    daysOfOthers;
        std::map<std::string, Report> reportsOfOthers;
    };

    int          GetCount() const;
    bool         GetIsUnlimited() const;
    bool         GetCanSpend(int amount) const { return GetIsUnlimited() || GetCount() >= amount; }
    std::int64_t GetSecondsToNext() const;  // 0 when full
    std::int64_t GetUnlimitedSeconds() const;

    [[nodiscard]] bool Change(int amount);  // below 0 spends. False, and nothing changes, if there isn't enough
    void               Subscribe(int days);

    static inline Listeners<> onChanged;

    const State& GetState() const { return m_State; }
    // If another player of this device has signed in, neither pays for what the other has spent, nor gets what he has bought.
    void         MeetPlayer();
    // For a player whose progress is deleted. What others have bought on this device still waits for them.
    void         Forget();
    // What the server doesn't know yet: the same as last time, if that has got no answer.
    Report       BeginReport();
    // The server's answer to the report; none if it has refused. Changes since then are still unreported.
    void         TakeFromServer(const std::optional<Protocol::Energy>& energy);

protected:
    void OnCreate() override;

private:
    void DropRefilled();
    void Keep(const Protocol::Energy& energy);
    void Store(const Protocol::Energy& energy);  // also tells the listeners
    void Save() const;

    State m_State;
};
