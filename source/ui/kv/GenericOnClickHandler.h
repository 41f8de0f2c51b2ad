#pragma once

#include "engine/scenes/Component.h"

#include <string>

namespace kv
{
// Actions for promotions and information buttons: onClick = GenericOnClickHandler.OnClickPopUpInfo
class GenericOnClickHandler : public Component
{
    REFLECTED(GenericOnClickHandler);

public:
    void OnClickThirdPartyPromo();
    void OnClickPopUpInfo();

private:
    std::string m_ThirdPartyPromoURL;  // the page of a partner's game; empty: none

    std::string m_PopUpTitleText = "OH OHH....";
    std::string m_PopUPInfoText  = "OH OOHH.... SOMETHING WENT WRONG ";
    std::string m_PopUPBtnText   = "OK";
};
}
