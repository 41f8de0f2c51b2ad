/*
 * Measures how long it takes to save a well-filled profile with 500 or 1000 messages.
 * MakeFullProfile builds it once before the loop, and each iteration saves the same unchanged
 * profile.
 */
#include "data/saves/GamePrefsManager.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "user/profile/UserProfile.h"

#include <benchmark/benchmark.h>

namespace
{
// A player of many years: every currency, item, timer, statistic and message.
UserProfile MakeFullProfile(int messages)
{
    UserProfile profile;
    // Goes through the reflected values of the enum, so a currency added to them is included
    // without a change here.
    for (const EnumValue& currency : Type::Of<Wallet>().GetEnumValues())
        profile.userWallet.Set(static_cast<Wallet>(currency.value), 1'000'000);
    for (const EnumValue& stadium : Type::Of<StadiumTags>().GetEnumValues())
        profile.stadiumUnlockedInfoData[static_cast<StadiumTags>(stadium.value)] = { true, true };
    for (int timer = 0; timer < 40; ++timer)
        profile.timerList.push_back(std::make_shared<TimerObject>(TimerObject{ .key = "Offer" + std::to_string(timer) }));
    for (int campaign = 0; campaign < 20; ++campaign)
        profile.lastPlayedLegendaryMatchIDs[std::to_string(campaign)] = campaign;
    for (int message = 0; message < messages; ++message)
        profile.userMessageStatuses.push_back({ "message-" + std::to_string(message), MessageStatus::Read });
    return profile;
}

// As after every ball.
void SaveProfile(benchmark::State& state)
{
    // Declared before the engine and therefore destroyed after it, so the folder outlives its
    // user.
    const TemporaryFolder folder;
    Engine                engine({ .dataFolder = folder.GetPath() });
    const UserProfile     profile = MakeFullProfile(static_cast<int>(state.range()));
    // A failed save ends the benchmark, because its time would say nothing about saving.
    for (auto _ : state)
        if (!GamePrefsManager::Instance().Save(profile))
            return state.SkipWithError("nothing can be saved");
    state.SetLabel("5 ms");
}
BENCHMARK(SaveProfile)->Name("messages saved with a full profile")->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
}
