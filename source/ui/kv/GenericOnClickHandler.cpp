/*
 * Lets buttons in a scene open a promotion's address or an information popup, with the address and
 * texts taken from the component's fields. An empty address does nothing.
 */
#include "ui/kv/GenericOnClickHandler.h"

#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "ui/kv/UiScreenManager.h"

REFLECT(kv::GenericOnClickHandler)
{
    FIELD(m_ThirdPartyPromoURL);
    FIELD(m_PopUpTitleText);
    FIELD(m_PopUPInfoText);
    FIELD(m_PopUPBtnText);
    METHOD(OnClickThirdPartyPromo);
    METHOD(OnClickPopUpInfo);
}

namespace kv
{
void GenericOnClickHandler::OnClickThirdPartyPromo()
{
    if (!m_ThirdPartyPromoURL.empty())
        Machine::Get().OpenAddress(m_ThirdPartyPromoURL);
}

void GenericOnClickHandler::OnClickPopUpInfo()
{
    UiDialog* dialog = UiScreenManager::Instance().ShowPopup("PfNotCurrencyPopup", {}, true);
    if (!dialog)
        return;
    dialog->SetTitleText(m_PopUpTitleText);
    dialog->SetBodyText(m_PopUPInfoText);
    // Also makes the OK button visible, as SetButtonText shows the button it labels.
    dialog->SetButtonText(UiDialog::BTN_OK, m_PopUPBtnText);
}
}
