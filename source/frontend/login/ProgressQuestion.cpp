#include "frontend/login/ProgressQuestion.h"

#include "ui/popup/PopupBuilder.h"

void AskWhichProgressCounts(std::function<void()> onCloud, std::function<void()> onDevice, std::function<void()> onNeither)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Which progress?")
        .SetDescription("You already have progression linked with this account. The one you choose replaces the other.")
        .SetButton("Account", std::move(onCloud))
        .SetButton("This device", std::move(onDevice))
        .SetButton("Later", std::move(onNeither))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
