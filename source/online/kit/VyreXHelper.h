#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "online/kit/Response.h"

#include <string>

class Text;

namespace VyreX
{
// Uses the kit in a scene: signs the device in, and shows the environment in a corner unless it is the usual one.
class VyreXHelper : public Component
{
    REFLECTED(VyreXHelper);

public:
    static inline Listeners<const Response&, bool> OnVyreXLoginEvent;  // the second value is whether it has succeeded

    void RegisterAndAuthenticateDevice();
    void RegisterPushNotification(const std::string& token, Callback onAnswer);

protected:
    void OnStart() override;

private:
    void ShowEnvironment();

    bool         m_IsFakeDeviceId = false;  // signs in as the device of the preference "FakeID"
    Handle<Text> m_EnvironmentText;
    Handle<Text> m_OutcomeText;
};
}
