/*
 * Writes the line and lets one flag decide over touch and the back key, so that both are blocked
 * or both are free.
 */
#include "ui/notices/MLInGameInfoPanel.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(Orvel::UI::MLInGameInfoPanel)
{
    Base<AbstractResuableUI>();
    FIELD(m_RaycastImage);
    FIELD(m_Message);
}

namespace Orvel::UI
{
void MLInGameInfoPanel::UpdateView(const std::string& message, bool blockRaycast)
{
    if (Image* image = m_RaycastImage.Get())
        image->SetTakesHits(blockRaycast);
    if (Text* text = m_Message.Get(); text && !message.empty())
        text->SetText(message);

    // If touch is blocked, the back key is blocked too.
    m_OverrideBack = blockRaycast;
    // The view is reused, so an earlier call may have registered it. An update without blocking
    // has to take that back.
    if (blockRaycast)
        HardwareBackButtonController::AddListener(*this);
    else
        HardwareBackButtonController::RemoveListener(*this);
}
}
