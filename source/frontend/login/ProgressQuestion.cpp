#include "frontend/login/ProgressQuestion.h"

#include "online/cloud/CloudSave.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"

#include <fmt/format.h>

namespace
{
// Who mostly plays online knows his progress by his team: the coins and levels of two such saves can be the same.
std::string Describe(std::string_view whose, const ProgressSummary& progress)
{
    const std::string coins = FormatAmount(progress.coins);
    return progress.cards > 0
               ? fmt::format("{} has level {}, {} coins and {} team players.", whose, progress.level, coins, progress.cards)
               : fmt::format("{} has level {} and {} coins.", whose, progress.level, coins);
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
