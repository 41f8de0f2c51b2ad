#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "protocol/Energy.h"

#include <optional>
#include <string>

// What a challenge costs to start. It is kept on this device, so that challenges need no server; where there is one, it hears of
// every change, and tells the player's other devices. The wallet's energy is the reserve behind it, of any size: the player adds
// from it one by one (UIBuyEnergyView).
class ChallengeEnergy : public Manager<ChallengeEnergy>
{
    REFLECTED(ChallengeEnergy);

public:
    struct State
    {
        std::int64_t fullAt           = 0;  // Unix seconds, as in Protocol::Energy
        std::int64_t unlimitedUntil   = 0;
        int          unreportedChange = 0;  // since the server last heard of it
        int          unreportedDays   = 0;
        std::string  spender;  // the account of the unreported change
    };

    int          GetCount() const;
    bool         GetIsUnlimited() const;
    std::int64_t GetSecondsToNext() const;  // 0 when full

    [[nodiscard]] bool Change(int amount);  // spends (below 0) or refills. False, and unchanged, if there isn't enough
    void               Subscribe(int days);

    static inline Listeners<> onChanged;

    const State& GetState() const { return m_State; }
    // Another player of this device may have signed in since: the server must not charge that one.
    void         ForgetOthers();
    // The server's answer to a report of so much; none if it refused. What has happened since is still to be told.
    void         TakeFromServer(const std::optional<Protocol::Energy>& energy, int reportedChange, int reportedDays);

protected:
    void OnCreate() override;

private:
    void Store(const Protocol::Energy& energy);
    void Save() const;

    State m_State;
};
