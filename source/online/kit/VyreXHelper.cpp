#include "online/kit/VyreXHelper.h"

#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/kit/SignIn.h"
#include "online/kit/VyreXManager.h"
#include "ui/SceneParts.h"

REFLECT(VyreX::VyreXHelper)
{
    FIELD(m_IsFakeDeviceId);
    OPTIONAL_FIELD(m_EnvironmentText);
    OPTIONAL_FIELD(m_OutcomeText);
    METHOD(RegisterAndAuthenticateDevice);
}

namespace VyreX
{
void VyreXHelper::OnStart()
{
    ShowEnvironment();
}

void VyreXHelper::ShowEnvironment()
{
    const VyreXSetting& setting = VyreXManager::Instance().setting;
    if (setting.environment == Environment::Production)
        return SetWords(m_EnvironmentText, "");
    SetWords(m_EnvironmentText, std::string(ToText(setting.environment)) + " " + ToText(setting.appType) +
                                    (setting.ignoreBuildSpaceModification ? "  igonreModification  True" : ""));
}

void VyreXHelper::RegisterAndAuthenticateDevice()
{
    const std::string device = m_IsFakeDeviceId ? Preferences::Get().GetText("FakeID") : "";
    AuthenticateDevice(WhileAlive(*this,
                                  [this](const Response& response) {
                                      ShowEnvironment();
                                      SetWords(m_OutcomeText, response.GetIsSuccess() ? "Signed in" : response.Error);
                                      if (response.status.code == ResponseCode::NO_INTERNET)
                                          return;
                                      if (response.GetIsSuccess())
                                          LoggerUtil::Log("RegisterDeviceSuccessCallback : " + response.JsonData);
                                      else
                                      {
                                          Log::Warning("API ERROR : " + std::to_string(response.status.code));
                                          LoggerUtil::Log("RegisterDeviceFailCallback : " + response.Error);
                                      }
                                      OnVyreXLoginEvent.Call(response, response.GetIsSuccess());
                                  }),
                       device);
}

void VyreXHelper::RegisterPushNotification(const std::string& token, Callback onAnswer)
{
    VyreX::RegisterPushNotification(token, [onAnswer = std::move(onAnswer)](const Response& response) {
        LoggerUtil::Log("PushNotificationRegistrationRequest" + response.status.message);
        LoggerUtil::Log("PushNotificationRegistrationRequest" + response.JsonData);
        Answer(onAnswer, response);
    });
}
}
