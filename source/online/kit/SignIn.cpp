#include "online/kit/SignIn.h"

#include "engine/reflection/Reflect.h"
#include "online/kit/GameData.h"
#include "online/kit/VyreXManager.h"

namespace VyreX
{
namespace
{
constexpr int MostSignInRounds = 3;  // a server may contradict itself about whether it knows the device

struct RegistrationBody
{
    std::string mode;
    std::string device;
};

struct SocialBody
{
    std::string mode = "fb";
    std::string token;
};

struct PushBody
{
    std::string token;
    std::string carrier = "fcm";
};

struct SignedIn
{
    struct Data
    {
        std::string id;
        std::string user_id;
        std::string token;
        std::string current_time;
    };

    Data data;
};

// What the server knows this user's device by. A linked account was signed in with its access token instead.
std::string GetDevice(const std::string& dummyUserId)
{
    const std::string& linked = VyreXManager::Instance().user.socialAccessToken;
    if (!dummyUserId.empty())
        return dummyUserId;
    return linked.empty() ? UserData::GetDeviceSecret() : linked;
}

void Remember(const SignedIn::Data& data)
{
    VyreXManager::Instance().user.authKey = data.token;
    GameData::Instance().SetServerTime(data.current_time);
}

void AuthenticateInRounds(Callback onAnswer, const std::string& dummyUserId, int round)
{
    const auto deliver = [onAnswer](Response response) {
        response.JsonData.clear();
        Answer(onAnswer, response);
    };
    const auto logIn = [=] {
        AuthenticateUser(
            [=](const Response& response) {
                if (response.status.code != ResponseCode::ERR_NO_PROFILE || round == MostSignInRounds)
                    return deliver(response);
                UserData::SetUserId({});
                AuthenticateInRounds(onAnswer, dummyUserId, round + 1);
            },
            dummyUserId);
    };
    if (!UserData::GetUserId().empty())
        return logIn();
    RegisterDevice(
        [=](const Response& response) { response.status.code == ResponseCode::ERR_USER_EXISTS ? logIn() : deliver(response); },
        dummyUserId);
}
}
}

REFLECT(VyreX::RegistrationBody)
{
    FIELD(mode);
    FIELD(device);
}
REFLECT(VyreX::SocialBody)
{
    FIELD(mode);
    FIELD(token);
}
REFLECT(VyreX::PushBody)
{
    FIELD(token);
    FIELD(carrier);
}
REFLECT(VyreX::SignedIn::Data)
{
    FIELD(id);
    FIELD(user_id);
    FIELD(token);
    FIELD(current_time);
}
REFLECT(VyreX::SignedIn)
{
    FIELD(data);
}

namespace VyreX
{
void AuthenticateDevice(Callback onAnswer, const std::string& dummyUserId)
{
    AuthenticateInRounds(std::move(onAnswer), dummyUserId, 1);
}

void RegisterDevice(Callback onAnswer, const std::string& dummyUserId)
{
    VyreXManager& kit = VyreXManager::Instance();
    kit.user.Reset();
    kit.Post("profile/register", WriteJson(RegistrationBody{ "guest", GetDevice(dummyUserId) }),
             VyreXManager::Authorization::Token, [onAnswer = std::move(onAnswer)](const Response& response) {
                 if (response.status.code == ResponseCode::ERR_USER_EXISTS)
                     UserData::SetUserId(response.status.extra_data);
                 if (response.GetIsSuccess())
                 {
                     const SignedIn signedIn = response.Read<SignedIn>();
                     UserData::SetUserId(signedIn.data.id);
                     Remember(signedIn.data);
                     VyreXManager::Instance().setting.IsFreshlaunch = true;
                 }
                 Answer(onAnswer, response);
             });
}

// The id isn't enough, because other players can see it. The secret of the device proves who it is.
void AuthenticateUser(Callback onAnswer, const std::string& dummyUserId)
{
    VyreXManager::Instance().Get("profile/login", VyreXManager::Authorization::None,
                                 [onAnswer = std::move(onAnswer)](const Response& response) {
                                     if (response.GetIsSuccess())
                                         Remember(response.Read<SignedIn>().data);
                                     Answer(onAnswer, response);
                                 },
                                 { { "User", UserData::GetUserId() }, { "Device", GetDevice(dummyUserId) } });
}

void ConnectSocialAccount(const std::string& accessToken, bool shouldLinkAccount, Callback onAnswer)
{
    VyreXManager& kit = VyreXManager::Instance();
    if (accessToken.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please check Access-Token"));
    if (!kit.user.socialAccessToken.empty())
        return UserData::GetUserId().empty() ? Answer(onAnswer, Response::MakeRefusal("Aisa to ho hi nahi shakta."))
                                             : AuthenticateUser(std::move(onAnswer));
    kit.Post("profile/register", WriteJson(SocialBody{ .token = accessToken }),
             shouldLinkAccount ? VyreXManager::Authorization::None : VyreXManager::Authorization::Token,
             [accessToken, onAnswer = std::move(onAnswer)](const Response& response) {
                 if (response.GetIsSuccess())
                 {
                     const SignedIn signedIn = response.Read<SignedIn>();
                     UserData::SetUserId(signedIn.data.id);
                     VyreXManager::Instance().user.authKey           = signedIn.data.token;
                     VyreXManager::Instance().user.socialAccessToken = accessToken;
                 }
                 Answer(onAnswer, response);
             });
}

void RegisterPushNotification(const std::string& token, Callback onAnswer)
{
    if (token.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please check Token"));
    VyreXManager::Instance().Post("notification/register", WriteJson(PushBody{ .token = token }),
                                  VyreXManager::Authorization::Token, std::move(onAnswer));
}
}
