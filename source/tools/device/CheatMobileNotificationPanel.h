#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class InputField;
class Text;

// Schedules a reminder on the device, and shows which kinds the server allows.
class CheatMobileNotificationPanel : public Component
{
    REFLECTED(CheatMobileNotificationPanel);

protected:
    void OnStart() override;

private:
    void OnSendNotification();

    Handle<InputField> m_Title, m_Body, m_DeliveryTimeinSeconds;
    Handle<Text>       m_ResultText, m_RemoteConfigDataText;
};
