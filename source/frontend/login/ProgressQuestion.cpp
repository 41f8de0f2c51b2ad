#include "frontend/login/ProgressQuestion.h"

#include "data/saves/GamePrefsManager.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
// The player knows what his account has, but perhaps not what somebody has played here.
std::string DescribeDevice()
{
    const UserProfile here = GamePrefsManager::Instance().Load<UserProfile>().value_or(UserProfile());
    return fmt::format("This device has level {} and {} coins.", here.playerLevel,
                       FormatAmount(here.userWallet.Get(Wallet::Coins)));
}
}

void AskWhichProgressCounts(std::function<void()> onOwn, std::function<void()> onDevice, std::function<void()> onNeither,
                            bool isGuest)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Which progress?")
        .SetDescription(
            (isGuest ? "You already have progress as a guest. The one you choose replaces the other.\n"
                     : "You already have progression linked with this account. The one you choose replaces the other.\n") +
            DescribeDevice())
        .SetButton(isGuest ? "Guest" : "Account", std::move(onOwn))
        .SetButton("This device", std::move(onDevice))
        .SetButton("Later", std::move(onNeither))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
