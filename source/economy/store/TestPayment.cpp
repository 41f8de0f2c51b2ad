/*
 * Stands in for a payment with a popup whose two buttons both call `answer`: an empty text means
 * paid, any other text is the error. Preferences remember the number of the paid order, so that
 * GetWasTestPaid can confirm it later.
 */
#include "economy/store/TestPayment.h"

#include "economy/store/StoreBundle.h"
#include "engine/files/Preferences.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"

namespace
{
constexpr const char* PaidOrderKey = "TestStorePaidOrder";
}

bool GetWasTestPaid(int order)
{
    // Only the latest paid order is known, because each payment overwrites the one before.
    return Preferences::Get().GetInt(PaidOrderKey) == order;
}

void AskForTestPayment(const StoreBundle& bundle, int order, InappPurchaseManager::Answer answer)
{
    using Orvel::UI::PopupBuilder;
    ResuableUIContainer::Hide<Orvel::UI::FullScreenRaycastBlocker>();
    PopupBuilder::Reset()
        .SetTitle(bundle.productName)
        .SetDescription("Test purchase, no money is taken")
        .SetButton("Buy",
                   [answer, order] {
                       // Stored before the answer, so the order already counts as paid when the
                       // receiver asks.
                       Preferences::Get().SetInt(PaidOrderKey, order);
                       answer(Preferences::Get().SaveNow() ? "" : "The disk is full.");
                   })
        .SetButton("Cancel", [answer] { answer("The purchase was cancelled."); })
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
