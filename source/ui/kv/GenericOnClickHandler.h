#pragma once

#include "engine/scenes/Component.h"

#include <string>

namespace kv
{
// What promotions and information buttons do: onClick = GenericOnClickHandler.OnClickPopUpInfo
class GenericOnClickHandler : public Component
{
    REFLECTED(GenericOnClickHandler);

public:
    void OnClickThirdPartyPromo();
    void OnClickPopUpInfo();

private:
    std::string m_ThirdPartyPromoURL;  // where a partner's game is to be had; empty: nowhere

    std::string m_PopUpTitleText = "OH OHH....";
    std::string m_PopUPInfoText  = "OH OOHH.... SOMETHING WENT WRONG ";
    std::string m_PopUPBtnText   = "OK";
};
}
