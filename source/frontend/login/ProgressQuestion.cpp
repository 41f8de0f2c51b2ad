#include "frontend/login/ProgressQuestion.h"

#include "online/cloud/CloudSave.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"

#include <fmt/format.h>

namespace
{
// All money counts, as some of it may have been bought. Who mostly plays online knows his progress by his team: the rest of two such
// saves can be the same.
std::string Describe(std::string_view whose, const ProgressSummary& progress)
{
    const std::string coins = FormatAmount(progress.coins), gems = FormatAmount(progress.gems),
                      tickets = FormatAmount(progress.tickets);
    return progress.cards > 0
               ? fmt::format("{} has level {}, {} coins, {} gems, {} tickets, {} MC, {} MP and {} team players.", whose,
                             progress.level, coins, gems, tickets, FormatAmount(progress.mc), FormatAmount(progress.mp),
                             progress.cards)
               : fmt::format("{} has level {}, {} coins, {} gems and {} tickets.", whose, progress.level, coins, gems, tickets);
}
}

void AskWhichProgressCounts(const ProgressSummary* own, std::function<void()> onOwn, std::function<void()> onDevice,
                            std::function<void()> onNeither, bool isGuest)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Which progress?")
        .SetDescription(
            (isGuest ? "You already have progress as a guest. The one you choose replaces the other.\n"
                     : "You already have progression linked with this account. The one you choose replaces the other.\n") +
            (own ? Describe(isGuest ? "The guest" : "Your account", *own) + "\n" : "") +
            Describe("This device", CloudSave::GetDeviceProgress()))
        .SetButton(isGuest ? "Guest" : "Account", std::move(onOwn))
        .SetButton("This device", std::move(onDevice))
        .SetButton("Later", std::move(onNeither))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
