#include "frontend/login/ProgressQuestion.h"

#include "data/saves/GamePrefsManager.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
std::string Describe(std::string_view whose, const UserProfile& profile)
{
    return fmt::format("{} has level {} and {} coins.", whose, profile.playerLevel,
                       FormatAmount(profile.userWallet.Get(Wallet::Coins)));
}
}

void AskWhichProgressCounts(const UserProfile* own, std::function<void()> onOwn, std::function<void()> onDevice,
                            std::function<void()> onNeither, bool isGuest)
{
    const UserProfile here = GamePrefsManager::Instance().Load<UserProfile>().value_or(UserProfile());
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Which progress?")
        .SetDescription(
            (isGuest ? "You already have progress as a guest. The one you choose replaces the other.\n"
                     : "You already have progression linked with this account. The one you choose replaces the other.\n") +
            (own ? Describe(isGuest ? "The guest" : "Your account", *own) + "\n" : "") + Describe("This device", here))
        .SetButton(isGuest ? "Guest" : "Account", std::move(onOwn))
        .SetButton("This device", std::move(onDevice))
        .SetButton("Later", std::move(onNeither))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
