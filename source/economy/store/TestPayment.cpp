#include "economy/store/TestPayment.h"

#include "economy/store/StoreBundle.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"

void AskForTestPayment(const StoreBundle& bundle, InappPurchaseManager::Answer answer)
{
    using Orvel::UI::PopupBuilder;
    ResuableUIContainer::Hide<Orvel::UI::FullScreenRaycastBlocker>();
    PopupBuilder::Reset()
        .SetTitle(bundle.productName)
        .SetDescription("Test purchase, no money is taken")
        .SetButton("Buy", [answer] { answer(""); })
        .SetButton("Cancel", [answer] { answer("The purchase was cancelled."); })
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
